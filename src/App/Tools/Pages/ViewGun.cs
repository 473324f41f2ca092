using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Frame;
using static Wheelhouse.Bridge.ZylKeys;

namespace Wheelhouse.Tools;

/// <summary>Fires the robot's two launchers for as long as a button is held, and counts the shots that it reports.</summary>
public sealed class ViewGun : UITool
{
    readonly List<FrameTask> streams = [];

    public int FireNum
    {
        get => ToolMemory.Current.mFireNum;
        set
        {
            ToolMemory.Current.mFireNum = value;
            Show("frequencyNode", value);
        }
    }

    public override string GetName() => "发射机构";

    protected override void OnStart()
    {
        Show("frequencyNode", FireNum);
        Listen(ZylVyrmekWaterGunShootFrequency, _ => FireNum++);
    }

    void OnWaterFire(int fire) => Fire(ZylVyrmekWaterGunWaterGunFire, fire);
    void OnInfraredFire(int fire) => Fire(ZylVyrmekInfraredGunInfraredGunFire, fire);
    void OnChangeWaterMode(LauncherPanel.GunFireMode mode) => In<LauncherPanel>("WaterMode").Show(mode);

    void OnChangeInsfraredMode(LauncherPanel.GunFireMode mode) => In<LauncherPanel>("InfraredMode").Show(mode);

    // No key of the robot carries a count of shots or a fire mode
    void OnChangeSilder(int type) { }
    public void GetCurrentFireMode() { }

    void OnResetFrequency() => FireNum = 0;

    /// <summary>A release sends nothing: the stream just ends.</summary>
    void Fire(ZylKeys launcher, int fire)
    {
        if (fire == 1)
        {
            streams.Add(Run(SendFire(launcher)));
        }
        else
        {
            foreach (var stream in streams) stream.Stop();
            streams.Clear();
        }
    }

    static IEnumerator<Wait> SendFire(ZylKeys launcher)
    {
        Debuger.LogError("--------->SendFire : 1");
        while (true)
        {
            Stream(launcher, 1);
            yield return Wait.Frame;
        }
    }
}
