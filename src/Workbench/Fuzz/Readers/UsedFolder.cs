using Wheelhouse.Accounts;
using Wheelhouse.Bridge;
using Wheelhouse.Frame;
using Wheelhouse.Lab.Store;
using Wheelhouse.Tools;

namespace Wheelhouse.Workbench;

/// <summary>Has the program write every kind of file that it keeps.</summary>
public static class UsedFolder
{
    /// <summary>Fills a folder by leading from the start to the menu, by which time it has an account, news and firmware.</summary>
    public static void Fill(Installation app)
    {
        app.Use.ToMenu();
        SettingManager.SaveSettingToXML();
        ConfigurationManager.SaveSinglePlayerSettingToXml();
        ConfigurationManager.ResetAllConfiguration();
        ConfigurationManager.SaveBattleParamSettingToXml();
        BattleColorFile.Save();
        QuestionnaireClient.Post(Qx_questionnaire.Closed(), static _ => { });
        new SampleAlbum(app.Folder).AddPhoto(SampleAlbum.DaysAgo(0));

        var store = ZylLabManager.Instance;
        store.SetSkillProjectType(store.BlockProjects[0], (int)ZylScratchProjectSkillType.FpvSkill);
        store.SetSkillProjectType(store.PythonProjects[0], (int)ZylScratchProjectSkillType.ApmSkill);
        store.SaveGuideWithName("square", store.BlockProjects[0].ScratchDescription);

        // The robot remembers some of what it is told, even when that is what it had
        var keys = ZylCommandController.Instance;
        foreach (var key in Enum.GetValues<ZylKeys>())
        {
            if (ZylKeyHelper.GetKeyProperty(key)?.AccessType == (KeyAccessType.AccessType_Read | KeyAccessType.AccessType_Write)
                && keys.GetAvailableValueForKey(key) is { Succeeded: true } result)
            {
                Steps.Robot.Push(key, result.Value.Encode());
            }
        }
        keys.SetValueForKey(ZylKeys.ZylWiFiLinkSSID, new ZylStringParamValue("Classroom"));
        keys.SetValueForKey(ZylKeys.ZylVyrmekSystemGameColorConfig, new ZylGameColorConfigParamValue());
        Steps.Robot.Get<Virtual.FirmwareModule>().Flash("00.06.0100");
        app.Use.Seconds(1);
    }

    /// <summary>The paths within the data folder, with slashes.</summary>
    public static IEnumerable<string> Files(Installation app) => Directory.GetFiles(app.Folder, "*", SearchOption.AllDirectories)
        .Select(path => Path.GetRelativePath(app.Folder, path).Replace('\\', '/')).Order(StringComparer.Ordinal);
}
