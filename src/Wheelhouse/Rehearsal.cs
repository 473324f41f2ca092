using System.Security.Cryptography;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Wheelhouse;

/// <summary>Uses the JSON and cipher libraries once on a thread of its own, so that they are loaded when the start needs them.</summary>
static class Rehearsal
{
    public static void Begin() => Task.Run(static () =>
    {
        var json = JObject.Parse(JsonConvert.SerializeObject(new Bridge.ZylParamValue("1")));
        _ = json.ToObject<Dictionary<string, object>>();
        _ = MD5.HashData(RandomNumberGenerator.GetBytes(1));
    });
}
