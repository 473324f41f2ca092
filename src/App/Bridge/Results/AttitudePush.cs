using System.Globalization;

namespace Wheelhouse.Bridge;

/// <summary>
/// The gimbal's attitude comes twenty times a second while driving, and a JSON reader leaves 2 kB of garbage for each.
/// Its usual form, plain numbers without spaces, is therefore read here.
/// </summary>
static class AttitudePush
{
    static readonly string head =
        $$"""{"Tag":0,"Key":{{ZylKeyHelper.GetKeyValueByKey(ZylKeys.ZylGimbalAttitude)}},"Error":0,"Value":{""";

    /// <summary>Reads an attitude; null for any other reply, and for any other form of this one.</summary>
    public static ZylGimbalAttitudeParamValue? Read(ReadOnlySpan<char> reply)
    {
        if (!reply.StartsWith(head) || !reply.EndsWith("}}")) return null;
        var members = reply[head.Length..^2];
        var attitude = new ZylGimbalAttitudeParamValue();
        foreach (var range in members.Split(','))
        {
            var member = members[range];
            int colon = member.IndexOf(':');
            if (colon < 0 || !float.TryParse(member[(colon + 1)..], NumberStyles.Float, CultureInfo.InvariantCulture, out float number)
                || !float.IsFinite(number))
            {
                return null;
            }
            switch (member[..colon])
            {
                case "\"pitch\"": attitude.pitch = number; break;
                case "\"roll\"": attitude.roll = number; break;
                case "\"yaw\"": attitude.yaw = number; break;
                case "\"yawOpposite\"": attitude.yawOpposite = number; break;
                case "\"pitchSpeed\"": attitude.pitchSpeed = number; break;
                case "\"rollSpeed\"": attitude.rollSpeed = number; break;
                case "\"yawSpeed\"": attitude.yawSpeed = number; break;
                default: return null;
            }
        }
        return attitude;
    }
}
