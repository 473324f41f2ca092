using System.Globalization;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using Wheelhouse.Frame;

namespace Wheelhouse.Bridge;

/// <summary>What the robot's vision looks for.</summary>
public sealed class ZylDetectionEnableParamValue : ZylParamValue
{
    [JsonProperty] public ZylDetectionType type;
}

/// <summary>What the robot's vision can look for.</summary>
[Flags]
public enum ZylDetectionType
{
    Off = 0,
    HeadAndShoulder = 1,
    Human = 2,
    Pose = 4,
    Aimbot = 8,
    LineTracking = 16,
    Marker = 32,
    HumanTracking = 64,
    Unknown = 65535,
}

/// <summary>What one of the robot's detections sees.</summary>
public sealed class ZylVisionRunningStatusParamValue : ZylParamValue
{
    [JsonProperty] public ZylVisionRunningStatus Status;
    [JsonProperty] public int ExceptionCode;
    [JsonProperty] public List<ZylVisionRect> Rects = [];
}

/// <summary>How far a detection is.</summary>
public enum ZylVisionRunningStatus { Exist, Initializing, WaitingConfirm, Running }

/// <summary>Something seen: its centre and size in parts of the picture, from 0 to 1, y downward.</summary>
public sealed class ZylVisionRect
{
    public float X, Y, Width, Height;
    public int Info;

    /// <summary>The thing's own number, such as a marker's.</summary>
    public int GetID() => (ushort)Info;

    /// <summary>How far away it is, in centimetres.</summary>
    public int GetDistance() => (ushort)(Info >> 16);
}

/// <summary>The person that the robot should follow, in the picture.</summary>
public sealed class ZylTrackingRectParamValue : ZylParamValue
{
    [JsonProperty] public float X, Y, Width, Height;
}

/// <summary>A coloured shape that helps to see what the vision does.</summary>
public sealed class ZylVisionDebugRectParamValue : ZylParamValue
{
    [JsonProperty] public float X, Y, Width, Height;
    [JsonProperty] public byte R, G, B, A;
    [JsonProperty] public ZylVisionDebugRectType RectType;
}

/// <summary>The shapes that help to see what the vision does.</summary>
public enum ZylVisionDebugRectType { Square, Circle, Ellipse }

/// <summary>Where the infrared beam meets the picture.</summary>
public sealed class ZylLaserPositionParamValue : ZylParamValue
{
    [JsonProperty] public float X, Y;

    /// <summary>Reads both from one number, in ten-millionths: X with its sign in the high half, Y in the low one.</summary>
    public override bool Decode(string? text)
    {
        if (!long.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out long packed)) return false;
        X = (float)((int)(packed >> 32) * 1e-7);
        Y = (float)((uint)packed * 1e-7);
        return true;
    }
}

/// <summary>A marker that is seen: its box in the picture, and its place and turn in space.</summary>
public sealed class ZylVisionMarkerInfoParamValue : ZylParamValue
{
    [JsonProperty] public int Color, Id;
    [JsonProperty] public float BoxX, BoxY, BoxWidth, BoxHeight;
    [JsonProperty] public float AttitudeX, AttitudeY, AttitudeZ, AttitudePitch, AttitudeRoll, AttitudeYaw;
}

/// <summary>A marker's corners in the robot's 1280 × 720 picture and its place in space, from a JSON text inside the value.</summary>
public sealed class ZylPerceptionMarkerResultParamValue : ZylParamValue
{
    public int timestamp, health, markerId;
    public Marker2DPoint point1, point2, point3, point4;
    public Marker3DPoint tPoint;
    public Marker4Element qElement;

    public ZylPerceptionMarkerResultParamValue(string value) : base(value) => Read(value);

    /// <summary>
    /// Reads a marker. False, and an error in the log, for a text that is no whole one; what stood before the mistake is kept.
    /// </summary>
    public override bool Decode(string? text)
    {
        try
        {
            Read(text ?? "");
            return true;
        }
        catch (Exception error) when (error is JsonException or FormatException or InvalidCastException or OverflowException)
        {
            Debuger.LogError($"ZylPerceptionMarkerResultParamValue parase error: {error.Message}");
            return false;
        }
    }

    void Read(string value)
    {
        var marker = JObject.Parse(value);
        int Int(string name) => marker.Value<int?>(name) ?? throw new JsonException($"No {name}");
        float Float(string name) => marker.Value<float?>(name) ?? throw new JsonException($"No {name}");

        timestamp = Int("timestamp");
        health = Int("health");
        markerId = Int("marker_id");
        point1 = new(Int("x1"), Int("y1"));
        point2 = new(Int("x2"), Int("y2"));
        point3 = new(Int("x3"), Int("y3"));
        point4 = new(Int("x4"), Int("y4"));
        tPoint = new(Float("t_x"), Float("t_y"), Float("t_z"));
        qElement = new(Float("q_w"), Float("q_x"), Float("q_y"), Float("q_z"));
    }
}

/// <summary>A corner of a marker, in pixels.</summary>
public readonly record struct Marker2DPoint(int x, int y);

/// <summary>Where a marker is.</summary>
public readonly record struct Marker3DPoint(float x, float y, float z);

/// <summary>How a marker is turned, as a quaternion.</summary>
public readonly record struct Marker4Element(float w, float x, float y, float z);
