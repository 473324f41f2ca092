using Engine;
using Wheelhouse.Frame;

namespace Wheelhouse.Settings;

/// <summary>The colours that the settings offer for the robot's lights. The last one switches them off.</summary>
public static class LightColors
{
    public static IReadOnlyList<Color> mColorArray { get; } =
    [
        new(200, 0, 0), new(255, 15, 80), new(190, 0, 255), new(0, 0, 255), new(50, 200, 255), new(0, 238, 139),
        new(40, 140, 0), new(170, 189, 50), new(255, 30, 0), new(255, 95, 0), new(255, 255, 255), new(0, 0, 0),
    ];

    /// <summary>The index of the nearest of them: by hue, and where that is 0 by brightness. Of two as near, the later one.</summary>
    public static int Nearest(Color color)
    {
        float hue = GetH(color), least = 181;
        Debuger.Log($"colorH: H:{hue}");
        int nearest = 0;
        for (int i = mColorArray.Count - 1; i >= 0; i--)
        {
            float distance = hue == 0 ? Math.Abs(Brightness(color) - Brightness(mColorArray[i]))
                : Math.Min(Math.Abs(hue - GetH(mColorArray[i])), 180);
            if (hue != 0) Debuger.Log($"minDelta:{least} tempDelta:{distance}");
            if (distance < least)
            {
                nearest = i;
                least = distance;
            }
        }
        return nearest;
    }

    /// <summary>The hue in degrees from red; 0 for a grey.</summary>
    static float GetH(Color color)
    {
        int max = Math.Max(color.R, Math.Max(color.G, color.B)), min = Math.Min(color.R, Math.Min(color.G, color.B));
        if (max == min) return 0;
        float hue = 60f * (max - color.R + color.G - min + color.B - min) / (max - min);
        return color.G >= color.B ? hue : 360 - hue;
    }

    static float Brightness(Color color) => 0.3f * color.Rgb.X + 0.6f * color.Rgb.Y + 0.1f * color.Rgb.Z;
}
