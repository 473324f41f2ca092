using Wheelhouse.Bridge;

namespace Wheelhouse.Settings;

/// <summary>Three sets of nine chassis values for robots without speed levels. No present robot has keys for them.</summary>
public static class SpeedPresets
{
    /// <summary>The values in each set.</summary>
    public const int MoveSpeedParamsNumber = 9;

    /// <summary>The top speed of each set, in metres a second.</summary>
    public const float slowSpeedMax = 0.9f, middleSpeedMax = 1.6f, fastSpeedMax = 2.6f;

    static readonly float[] fastSpeeds = [2.5084f, 2.9249f, 632.7f, 36.535f, 35.977f, 542.3f, 69.271f, 86.192f, 1000];
    static readonly float[] middleSpeeds = [1.5789f, 1.7592f, 632.7f, 16.055f, 18.147f, 800, 59.61f, 58.791f, 1000];
    static readonly float[] slowSpeeds = [0.8764f, 1.2277f, 632.7f, 38.069f, 39.07f, 800, 54.94f, 54.626f, 1000];

    /// <summary>Writes a preset's values to as many keys as there are.</summary>
    /// <param name="index">0 fast, 1 medium, any other slow.</param>
    public static void OnMoveSpeed(int index, IEnumerable<ZylKeys> moveSpeedKeys)
    {
        foreach (var (key, value) in moveSpeedKeys.Zip(index switch { 0 => fastSpeeds, 1 => middleSpeeds, _ => slowSpeeds }))
            ZylCommandController.Instance.SetValueForKey(key, new ZylFloatParamValue(value));
    }

    /// <summary>The preset that a top speed in metres a second belongs to.</summary>
    public static int UpdateMoveSpeed(float speed) =>
        speed < slowSpeedMax ? 2
        : speed < middleSpeedMax ? 1
        : 0;
}
