/*
 * Lists the files that the program keeps in its data folder, each with a pattern for its path, the
 * method that reads it and the pages that show it. Each such method lets the program's own code
 * read the file and tells whether it was accepted. Where the program merely logs a refusal,
 * Quietly notices it; elsewhere an expected exception or the resulting state decides. Other
 * exceptions pass through, so that they count as failures. Methods that depend on a reply run
 * frames with Await, and no reply in time is no acceptance.
 */
using Engine;
using Newtonsoft.Json.Linq;
using Wheelhouse.Accounts;
using Wheelhouse.Bridge;
using Wheelhouse.Frame;
using Wheelhouse.Lab.Store;
using Wheelhouse.Maintenance;
using Wheelhouse.News;
using Wheelhouse.Tools;
using Wheelhouse.Virtual;

namespace Wheelhouse.Workbench;

/// <summary>The files of a used data folder. Each copy goes to the file's reader; a start takes too long to make one for each.</summary>
public sealed class FileReaders : IReaderList
{
    const string Firmware = "FirmwareUpgradeEncrypted/";

    /// <summary>
    /// Has to stand above Kinds: static initializers run from top to bottom, so further down it
    /// would still be null when Kinds is built.
    /// </summary>
    static readonly string[] settingPages =
        ["Cockpit", "SettingsControl", "SettingsDisplay", "SettingsSystem", "SettingsSpeed", "ArenaBattle"];

    /// <summary>
    /// Built once and shared by all rounds, so an entry must keep no state of an installation; its
    /// functions get that as an argument.
    /// </summary>
    public static StoredFile[] Kinds { get; } =
    [
        new("configuration", "configuration.json", ReadConfiguration, "Cockpit", "SettingsConnect", "Lab", "ArenaRoom", "Account", "Help")
        {
            Before = WriteAllOfConfiguration,
        },
        new("preferences", "preferences.json", ReadPreferences, "Account", "Bulletins", "ChallengeRanking", "SettingsConnect", "ArenaRoom")
        {
            Cipher = Cipher.Preferences,
        },
        new("settings", "Setting.xml", Loaded(LoadSettings), settingPages)
        {
            Cipher = Cipher.Store,
            Before = static app => CockpitPages.EnterCockpit(app.Use),
        },
        new("statistics", "Statistic.xml", Loaded(static () => _ = new StatisticManager()), "Cockpit", "ArenaRoom", "ChallengeCards")
        {
            Cipher = Cipher.Store,
        },
        new("rules", @"\w+Configuration.xml", Loaded(ConfigurationManager.LoadConfigurationFormXml), "Cockpit", "ArenaBattle", "TeamBattle")
        {
            Cipher = Cipher.Store,
        },
        new("program-files", "(dsp|guide)_projects/.*", ReadProgram, "LabList", "LabValues", "Cockpit") { Cipher = Cipher.Program },
        new("slot-file", "skills.xml", ReadSlots, "LabList", "Cockpit"),
        new("robot-memory", RobotMemory.FileName, ReadMemory,
            "Cockpit", "SettingsConnect", "SettingsControl", "SettingsDevice", "SettingsSystem"),
        new("accounts", "accounts.json|Secrets/localUser", SignIn, "Account"),
        new("token", "Secrets/userToken", ReadToken, "Account", "Questions", "FirmwareReady"),
        new("answers", "answers.json", ReadAnswers, "Questions"),
        new("firmware-cache", $@"{Firmware}.*(\.cfg|\.sig|_en\.verlist)", ReadCache, "FirmwareReady", "FirmwareFinished")
        {
            // Else nearly all the time goes into the digests of the modules
            Before = static app => File.Delete(Directory.GetFiles(app.Folder, "*.bin", SearchOption.AllDirectories).Min()!),
        },
        new("photos", @"Media/.*\.jpg", ReadPicture, "MediaEmpty"),
        new("videos", @"Media/.*\.mp4", ReadVideo)
        {
            Before = static app => SampleAlbum.Film(new SampleAlbum(app.Folder).AddVideo(SampleAlbum.DaysAgo(0), seconds: 1)),
            Thinning = 500,
        },
        new("battle-colors", "BattleColorsData.log", static (_, _) => BattleColorFile.Read()),
    ];

    public IEnumerable<Reader> Readers => Kinds.Select(static kind => kind.Reader);

    /// <summary>
    /// Wraps a loader that finds its file by itself, hence the unused path.
    /// </summary>
    static Func<Installation, string, bool> Loaded(Action load) => (app, _) =>
    {
        // Only what the load itself logs makes a refusal. The frame afterwards lets the program
        // use the new values, and an exception logged there is still reported.
        bool accepted = app.Quietly(load);
        app.Use.Run();
        return accepted;
    };

    /// <summary>Loads the settings as at the start, where the stored input device never counts.</summary>
    static void LoadSettings()
    {
        // The device is set after the load, which may have brought in another one.
        SettingManager.LoadSettingFormXML();
        UserSettings.Controller.Value = ControllerType.CT_MouseKeyboard;
    }

    /// <summary>Writes the configuration as an administrator might, with every value that has a default.</summary>
    static void WriteAllOfConfiguration(Installation app)
    {
        string path = Path.Combine(app.Folder, "configuration.json");
        var values = JObject.Parse(File.ReadAllText(path));
        // Merging keeps entries that only the file has and adds or overwrites those of the current
        // configuration. The hosts are set after it, so that they are not overwritten.
        values.Merge(JObject.FromObject(Configuration.Current));
        // One host is a bare name and the other has a scheme, so copies start from both forms.
        values["Hosts"] = new JObject { ["www"] = "school.example", ["account"] = "https://account.invalid" };
        Files.Replace(path, values.ToString());
    }

    static bool ReadConfiguration(Installation app, string path)
    {
        // This exception is how the program refuses a configuration.
        try { return new Configuration().DeviceId != ""; }
        catch (ConfigurationException) { return false; }
    }

    /// <summary>Every change reads the file first. Then those who read it at the start do so again.</summary>
    static bool ReadPreferences(Installation app, string path) => app.Quietly(() =>
    {
        ZylPlayerPrefs.SetInt("Reads", ZylPlayerPrefs.GetInt("Reads") + 1);
        AccountManager.Instance.LoadModelsFromFile();
        // The manager reads when it is added. Its node goes at once, or one would be left in the
        // scene for every copy.
        var node = app.Use.Scene.Root.AddChild("Bulletins");
        node.Add<ZylBulletinManager>();
        node.DestroyNow();
    });

    static bool ReadProgram(Installation app, string path) => app.Quietly(() =>
    {
        // The same key and vector as in Cipher.Program, or every copy would be unreadable.
        var (key, vector) = (ZylLabManager.GetDspEncryptKey(), ZylLabManager.GetDspEncryptVector());
        if (path.Contains("guide_projects"))
        {
            // Guides and the user's own programs have different managers, so the path tells which
            // one must read the copy.
            new ZylScratchGuideManager(key, vector).ScratchDescriptionWithName("square");
        }
        else
        {
            var files = new ZylScratchCodeManager(key, vector);
            // The results are dropped: asking for them is what makes the manager work on each
            // program's path and variables.
            foreach (var program in files.GetAllLocalProjects().Values) _ = (files.PathForProject(program), program.VariableList);
        }
    });

    /// <summary>
    /// Judged by what was read, not by the log: a file that leaves no skill items counts as
    /// refused.
    /// </summary>
    static bool ReadSlots(Installation app, string path) => new ZylScratchProjectExtraAttributeHelper().SkillItems.Count > 0;

    /// <summary>The robot's modules read it when they are made.</summary>
    static bool ReadMemory(Installation app, string path) =>
        app.Quietly(static () => ((IDeviceLibrary)new VirtualDevice()).DestroyDeviceBridge());

    /// <summary>Signs the user in, who is made anew when not found again.</summary>
    static bool SignIn(Installation app, string path)
    {
        // Remembered because a user who is not found is replaced and signed in all the same. Only
        // an unchanged secret shows that the stored one was used.
        string? before = Outside.Current.Secrets.Read("localUser");
        bool ended = false;
        // Success and failure both just end the wait; the account's state afterwards decides.
        AppServiceAccountManager.loginWithoutAccount(_ => ended = true, _ => ended = true);
        app.Await(() => ended);
        return AccountManager.Instance.isLogin && Outside.Current.Secrets.Read("localUser") == before;
    }

    static bool ReadToken(Installation app, string path)
    {
        // Null until a reply comes. An error and a code other than 0 both give false.
        bool? isValid = null;
        AccountManager.Instance.InitAccount();
        // The stored token has to be restored before it can be verified.
        app.Await(static () => !AccountManager.Instance.IsRestoring);
        AppServiceAccountManager.verifyTokenValidity(reply => isValid = reply.code == 0, _ => isValid = false);
        // Sends the token on a second way as well; its reply does not count.
        QuestionnaireClient.Check(static _ => { });
        app.Await(() => isValid is not null);
        return isValid == true;
    }

    static bool ReadAnswers(Installation app, string path)
    {
        // Null means no reply yet, so the wait can tell that from a reply that is missing or says
        // not answered.
        bool? isKnown = null;
        QuestionnaireClient.Check(reply => isKnown = reply is { answered_status: true });
        app.Await(() => isKnown is not null);
        return isKnown == true;
    }

    /// <summary>
    /// Accepted if the check finds a release and the highest version in the English list has a note
    /// in English.
    /// </summary>
    static bool ReadCache(Installation app, string path) =>
        new FirmwareCache(FirmwareCache.FirmwareUpgradeDirectory).Check() is { Release: not null, Lists: var lists }
        && VersionFile.getHigestVersionFile(lists.GetValueOrDefault(ZylLanguageType.en))?.Note(ZylLanguageType.en) is not null;

    /// <summary>
    /// Thinned by 500, so a round of 1000 copies feeds only 2 videos.
    /// </summary>
    static bool ReadVideo(Installation app, string path)
    {
        // Asks for a picture as well, so that the copy is decoded and not just probed.
        try { return VideoFile.Probe(path).FirstPicture().Width > 0; }
        catch (IOException) { return false; }
    }

    static bool ReadPicture(Installation app, string path)
    {
        // Reads the bytes itself and crops the result, so that the picture is also used. Only
        // invalid data counts as a refusal.
        try { return Bitmap.Read(File.ReadAllBytes(path)).Crop(1).Width > 0; }
        catch (InvalidDataException) { return false; }
    }
}
