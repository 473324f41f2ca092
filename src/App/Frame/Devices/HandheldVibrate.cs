namespace Wheelhouse.Frame;

/// <summary>Lets what the user holds vibrate, if the user wants that.</summary>
public static class HandheldVibrate
{
    /// <summary>Light, as for a shot.</summary>
    public static void CreateVibrateLevel1() => CreateVibrate(0.25f);

    /// <summary>As for a hit.</summary>
    public static void CreateVibrateLevel2() => CreateVibrate(0.5f);

    /// <summary>Strong, as when the robot is out.</summary>
    public static void CreateVibrateLevel3() => CreateVibrate(1);

    static void CreateVibrate(float strength)
    {
        if (SettingManager.GetValue<bool>("Control", "HandheldVibrate")) Application.Current.Scene.Vibrate(strength);
    }
}
