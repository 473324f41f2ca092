using Engine;
using Wheelhouse.Frame;

namespace Wheelhouse.Accounts;

/// <summary>A page of the sign-in view. Enter leads through its fields to its main button, and a gamepad gets keys to write with.</summary>
public partial class Form : Component
{
    /// <summary>Counts how often the page was left, so that a late answer doesn't turn pages that the user has turned already.</summary>
    int visit;

    public ViewLoginAndRegister View => Node.GetInParents<ViewLoginAndRegister>()!;

    Button Next => (Button)Tagged("next")!;

    InputField? FirstEmpty => Node.GetAll<InputField>(hidden: false).FirstOrDefault(one => one.Value == "");

    /// <summary>Shows another page in place of this one.</summary>
    public void TurnTo(Form page)
    {
        Node.Active = false;
        page.Node.Active = true;
    }

    /// <summary>Goes to the first thing on the page, or past the fields that are filled in.</summary>
    public void FocusFirst()
    {
        var first = Node.GetAll<Widget>(hidden: false).First();
        Scene.Focus.Set(first is InputField ? FirstEmpty ?? first : first);
    }

    protected override void OnCreate()
    {
        foreach (var button in Node.GetAll<Button>()) button.Click += () => Unmark(button);
        foreach (var field in Node.GetAll<InputField>())
        {
            field.Changed += _ => Unmark(field);
            field.Submitted += _ => GoOn(field);
            field.KeysWanted += () =>
            {
                Unmark(marked);
                ScreenKeyboard.Open(field, Node, () => GoOn(field));
            };
        }
    }

    protected override void OnEnable() => FocusFirst();

    protected override void OnDisable()
    {
        visit++;
        Unmark(marked);
    }

    /// <summary>Leads to whatever is still to be filled in after a field; else the form is sent.</summary>
    void GoOn(InputField from)
    {
        var open = Node.GetAll<Widget>(hidden: false).SkipWhile(one => one != from).Skip(1)
            .FirstOrDefault(one => one is InputField { Value: "" } || one.Node.Tag == "stop" && one.Usable);
        if (open is null) Next.Press();
        else Scene.Focus.Set(open);
    }

    Widget? Tagged(string? tag) => Node.GetAll<Widget>(hidden: false).FirstOrDefault(one => one.Node.Tag == tag);
}
