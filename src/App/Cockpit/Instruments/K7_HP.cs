/*
 * Shows health as a bar and translated text, and passes the remaining part to the warnings each
 * frame. Locks switch the node's Active, and OnEnable and OnDisable pass that on to the robot's
 * hit counting.
 */
using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Frame;
using static Wheelhouse.Frame.CommonEventID;

namespace Wheelhouse.Cockpit;

/// <summary>The cockpit's health, warning from a third down. It hides under locks; the robot counts hits only while it shows.</summary>
public sealed class K7_HP : HealthDisplay<K7_HP>
{
    const int Usual = 1200;

    [At("Num")] readonly Text mHPText = null!;
    [At(".")] readonly States mStates = null!;
    readonly Warnings mWarnings = Application.Current.Part<Sounds>().Warnings;
    LockCounter mLocks = null!;

    protected override void OnCreate()
    {
        // Stands in until the robot reports, and is set before anything can call ShowHP.
        mHP = Usual;
        mHPText.Node.Add<TextLanguages>().SetChangeCallback(ShowHP);
        base.OnCreate();
        this.Bus(Event_RobotIsConnect, (bool connected) =>
        {
            // A robot that connects while the node already shows would get no call from OnEnable,
            // so the present state is sent again.
            if (connected) OnBloodCalcEnable(Node.Shown);
        });
        mLocks = new(free => Node.Active = free, Event_RobotLockControl, Event_RobotLockHP);
    }

    protected override void OnEnable() => OnBloodCalcEnable(true);

    protected override void OnUpdate(float seconds) => mWarnings.Health(Left);

    protected override void OnDisable() => OnBloodCalcEnable(false);

    protected override void OnDestroy()
    {
        base.OnDestroy();
        mLocks.Dispose();
        // OnUpdate no longer reports, so full health is the last value told.
        mWarnings.Health(1);
    }

    protected override void ShowHP()
    {
        base.ShowHP();
        mHPText.Value = Languages.GetTextByKey("fpv_health").Replace("XXX", $"{mHP}");
        // Whole-number division: of 1000, 333 is low and 334 is not. Zero doesn't count as low.
        mStates.Set("low", mHP <= mMaxHP / 3 && mHP != 0);
    }

    void OnBloodCalcEnable(bool enable) => Controller.SendFunctionEnable(ZylQxEnableFunctionType.Blooded, enable);
}
