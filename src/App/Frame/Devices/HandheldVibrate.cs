namespace Wheelhouse.Frame;

/// <summary>Lets what the user holds vibrate, if the user wants that.</summary>
public static class HandheldVibrate
{
    const int Light = 1519, Medium = 1520, Firm = 1521, Strong = 4095;

    /// <summary>Shakes the gamepad lightly, as for a shot.</summary>
    public static void CreateVibrateLevel1() => CreateVibrate(Light);

    /// <summary>Shakes the gamepad shortly, as for a hit.</summary>
    public static void CreateVibrateLevel2() => CreateVibrate(Medium);

    /// <summary>Shakes the gamepad strongly, as when the robot is out.</summary>
    public static void CreateVibrateLevel3() => CreateVibrate(Strong);

    /// <summary>Shakes the gamepad between the second level and the third.</summary>
    public static void CreateVibrateLevel4() => CreateVibrate(Firm);

    /// <summary>Shakes the gamepad by the number of a level. A number that no level has does nothing.</summary>
    public static void CreateVibrate(int soundId)
    {
        if (soundId != Light) Debuger.Log("[UC] CreateVibrate");   // the light one comes all the time while the trigger is held
        float strength = soundId switch { Light => 0.25f, Medium => 0.5f, Firm => 0.75f, Strong => 1, _ => 0 };
        if (strength > 0 && UserSettings.HandheldVibrate.Value) Application.Current.Scene.Vibrate(strength);
    }
}
