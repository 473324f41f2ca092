/*
 * Lights a lamp for each held key or button and writes the pointer's coordinates, as long as the
 * page's switch is on. OnUpdate calls ShowInput on every update while it is on, and
 * OnToggleValueChanged calls it once per change.
 */
using System.Numerics;
using Engine;
using Wheelhouse.Bridge;

namespace Wheelhouse.Tools;

/// <summary>Shows the driving keys, the mouse buttons and the pointer's place, while its switch is on.</summary>
public sealed class ViewPCControl : UITool
{
    static readonly (string Path, Key Key)[] lamps =
    [
        ("KeyPadNode/TextW", Key.W), ("KeyPadNode/TextA", Key.A), ("KeyPadNode/TextS", Key.S), ("KeyPadNode/TextD", Key.D),
        ("MouseClickNode/MouseLeft", Key.MouseLeft), ("MouseClickNode/MouseRight", Key.MouseRight),
    ];

    /// <summary>
    /// Filled by initUI in the order of lamps, so that one index serves both arrays.
    /// </summary>
    States[] mLights = [];
    /// <summary>
    /// The place last written; null stands for the dashes shown while the switch is off.
    /// </summary>
    Vector2? mShownPlace;
    bool mIsOn;

    public override string GetName() => "鼠标控制";

    protected override void OnCreate() => initUI();

    /// <summary>No robot reports its keys and mouse; the page shows this machine's.</summary>
    public void onMessageUpdates(ZylPCControlParamValue value) { }

    void initUI() => mLights = Array.ConvertAll(lamps, lamp => Row(lamp.Path).Get<States>()!);

    protected override void OnUpdate(float seconds)
    {
        if (mIsOn) ShowInput();
    }

    void OnToggleValueChanged(bool on)
    {
        mIsOn = on;
        // Needed when switching off too: OnUpdate draws nothing from then on, so this call puts
        // the lamps out and writes the dashes.
        ShowInput();
    }

    void ShowInput()
    {
        var input = Scene.Input;
        for (int i = 0; i < lamps.Length; i++) SetHightlight(mLights[i], mIsOn && input.IsHeld(input.KeyAt(lamps[i].Key)));
        Vector2? place = mIsOn ? input.MousePosition : null;
        // Spares rewriting the text while the pointer rests.
        if (place == mShownPlace) return;
        mShownPlace = place;
        Show("MouseX", mIsOn ? (int)input.MousePosition.X : "–");
        Show("MouseY", mIsOn ? (int)input.MousePosition.Y : "–");
    }

    static void SetHightlight(States light, bool on) => light.Set("on", on);
}
