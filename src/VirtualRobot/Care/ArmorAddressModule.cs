using static Wheelhouse.Bridge.ZylKeys;

namespace Wheelhouse.Virtual;

/// <summary>Learns which armour plate is which as one after the other is tapped.</summary>
public sealed class ArmorAddressModule : RobotModule
{
    const float SecondsPerPlate = 3;

    static readonly HullPlate[] order = [HullPlate.Left, HullPlate.Front, HullPlate.Right, HullPlate.Back];

    /// <summary>How many plates are tapped or skipped; null while no addressing runs.</summary>
    int? passed;

    HandsModule Hands => Get<HandsModule>();

    internal override void OnCreate()
    {
        On(ZylArmorEnterResetID, () => AwaitPlate(0));
        On(ZylArmorSkipCurrentID, () =>
        {
            if (passed is { } count) AwaitPlate(count + 1);
        });
        On(ZylArmorCancelResetID, Stop);
        Hands.PlateTapped += OnPlateTapped;
    }

    internal override void OnLink(bool up)
    {
        Stop();
        if (!up) Keys.Set(ZylArmorResetStatus, 0);   // else a new link would report the last plate once more
    }

    void AwaitPlate(int count)
    {
        passed = count;
        if (count < order.Length) Hands.Request(SecondsPerPlate, () => Hands.Tap(order[count]));
        else Stop();
    }

    void OnPlateTapped(HullPlate plate)
    {
        if (passed is { } count)
        {
            Keys.Push(ZylArmorResetStatus, $$"""{"value":{{(int)plate}}}""");
            AwaitPlate(count + 1);
        }
        else
        {
            Body.Feel(new((int)plate, Speed: 0, By: null, Bridge.ZylArmorUnderAttackType.HandKnock));
        }
    }

    void Stop()
    {
        if (passed is not null) Hands.Finish();
        passed = null;
    }
}
