using System.Security.Cryptography;
using Engine;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Wheelhouse.Shell;

namespace Wheelhouse;

/// <summary>
/// While the window opens, another thread does for nothing what the first frame will do in earnest.
/// Its libraries are loaded and its code is compiled by then, so the first picture comes sooner.
/// </summary>
static class Rehearsal
{
    public static void Begin()
    {
        Start(ShowPieces);
        Start(ReadData);
    }

    static void Start(Action part) => new Thread(() =>
    {
        try { part(); }
        catch (Exception) { }   // the start itself meets the same fault, and tells it
    })
    { IsBackground = true }.Start();

    static void ShowPieces()
    {
        var scene = new Scene(new() { Fonts = new Engine.Fonts.FontFolder(static _ => { }), Templates = WheelhouseApp.LoadTemplates() });
        var canvas = scene.Root.AddChild("Canvas").Add<Canvas>().Node;
        foreach (string piece in (string[])["Ground", "Spinner", "ButtonPrimary"]) scene.Open(piece, canvas);
        scene.Step();
    }

    static void ReadData()
    {
        var json = JObject.Parse(JsonConvert.SerializeObject(new Bridge.ZylParamValue("1")));
        _ = json.ToObject<Dictionary<string, object>>();
        _ = MD5.HashData(RandomNumberGenerator.GetBytes(1));
    }
}
