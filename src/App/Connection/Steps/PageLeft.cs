using Engine;
using Wheelhouse.Frame;

namespace Wheelhouse.Connection;

/// <summary>The list of a mode's steps. The current one is lit and explained.</summary>
public sealed class PageLeft : Component
{
    [At("Steps")] readonly Node steps = null!;
    int curIndex;

    /// <summary>Told the step that is left by going back.</summary>
    public event Action<int>? MoveBackwardAction;

    public void MoveForward()
    {
        if (curIndex == steps.Children.Count - 1) Debuger.Log("no forward");
        else Highlight(curIndex + 1);
    }

    public void MoveBackward()
    {
        if (curIndex == 0) Debuger.Log("no backward");
        else
        {
            MoveBackwardAction?.Invoke(curIndex);
            Highlight(curIndex - 1);
        }
    }

    /// <summary>Gives a step another explanation.</summary>
    public void SetToggleText(int index, string key) => steps.Children[index].Get<Text>("TextComb/Text").Key = key;

    /// <summary>Shows or hides the hint below it.</summary>
    public void SetToggleText1(int index, bool shown) => steps.Children[index]["TextComb/Text1"].Active = shown;

    protected override void OnEnable() => Highlight(0);

    void Highlight(int index)
    {
        curIndex = index;
        for (int i = 0; i < steps.Children.Count; i++) steps.Children[i].Get<States>()!.Set("current", i == index);
    }
}
