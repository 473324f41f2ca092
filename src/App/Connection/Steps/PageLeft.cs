using Engine;
using Wheelhouse.Frame;

namespace Wheelhouse.Connection;

/// <summary>The list of a mode's steps. The current one is lit and explained.</summary>
public class PageLeft : Component
{
    [At("Steps")] readonly Node toggles = null!;
    int curIndex;

    /// <summary>Told the step that is left by going back.</summary>
    public event Action<int>? MoveBackwardAction;

    public void MoveForward()
    {
        if (curIndex == toggles.Children.Count - 1) Debuger.Log("no forward");
        else Highlight(curIndex + 1);
    }

    public void MoveBackward()
    {
        if (curIndex == 0)
        {
            Debuger.Log("no backward");
        }
        else
        {
            MoveBackwardAction?.Invoke(curIndex);
            Highlight(curIndex - 1);
        }
    }

    /// <summary>Gives a step another explanation, and shows or hides it.</summary>
    public void SetToggleText(int index, string key, bool shown = true)
    {
        var text = toggles.Children[index].Get<Text>("TextComb/Text");
        text.Key = key;
        text.Node.Active = shown;
    }

    /// <summary>Shows or hides the hint below it.</summary>
    public void SetToggleText1(int index, bool shown) => toggles.Children[index]["TextComb/Text1"].Active = shown;

    protected override void OnEnable() => Highlight(0);

    void Highlight(int index)
    {
        curIndex = index;
        for (int i = 0; i < toggles.Children.Count; i++) HandleObj(toggles.Children[i], i == index);
    }

    static void HandleObj(Node step, bool current) => step.Get<States>()!.Set("current", current);
}
