/*
 * Checks the order in which three kinds of state machine enter, run and leave their states. Noted
 * writes each call into `steps` as +name, name or -name, and Steps clears the list, runs one
 * action and returns what it wrote. One expected string thus covers exactly one action. The Widget
 * test keeps its own list, because its states are nested classes that the machine finds by name.
 */
using Engine;
using Wheelhouse.Frame;

namespace App.Tests.Frame;

public class StateMachineTests : FrameTest
{
    /// <summary>
    /// `Missing` is never added to a machine. Inside this class the name hides the engine's Key.
    /// </summary>
    enum Key { A, B, C, Missing }

    readonly List<string> steps = [];

    string Steps(Action action)
    {
        steps.Clear();
        action();
        return string.Join(' ', steps);
    }

    class Noted(string name, Action? entered = null) : IOwnedState<StateMachineTests>, ILive
    {
        public bool Destroyed { get; set; }

        public void Enter(StateMachineTests owner)
        {
            // Noted before the callback runs, so a change of state made while entering appears
            // after this step.
            owner.steps.Add($"+{name}");
            entered?.Invoke();
        }

        public void Execute(StateMachineTests owner) => owner.steps.Add(name);

        public void Exit(StateMachineTests owner) => owner.steps.Add($"-{name}");
    }

    [Fact]
    public void One_state_at_a_time_with_global_ones_beside_it()
    {
        var machine = new StateMachine<StateMachineTests, Key>(this);
        machine.Add(Key.A, new Noted("a"));
        // A key that is taken keeps its first state: the later steps show "a", never "second", and
        // a warning is logged.
        machine.Add(Key.A, new Noted("second"));
        machine.Add(Key.B, new Noted("b", () => machine.ChangeState(Key.C)));
        machine.Add(Key.C, new Noted("c"));
        Assert.Equal("", Steps(machine.Execute));
        Assert.Equal("+a", Steps(() => machine.SetCurrentState(Key.A)));
        // Changing to the current state does nothing, silently. A missing key also changes nothing
        // but leaves a warning.
        Assert.Equal("", Steps(() => machine.ChangeState(Key.A)));
        Assert.Equal("", Steps(() => machine.ChangeState(Key.Missing)));
        Assert.Equal(["Warning: 该状态已存在: A", "Warning: 该状态不存在: Missing"], Log);
        // B moves on to C while it is being entered. The nested change still leaves B before
        // entering C, so no state stays open.
        Assert.Equal("-a +b -b +c", Steps(() => machine.ChangeState(Key.B)));
        Assert.Equal(Key.C, machine.CurrentStateKey);
        // The state under A now runs beside C as a global one. It is entered once, runs before the
        // current state and is left without touching C.
        Assert.Equal("+a", Steps(() => machine.SetGlobalState(Key.A)));
        Assert.Equal("", Steps(() => machine.SetGlobalState(Key.A)));
        Assert.Equal("a c", Steps(machine.Execute));
        Assert.Equal("-a", Steps(() => machine.RemoveGlobalState(machine.Get(Key.A))));
        Assert.False(machine.IsGlobalStateActive(Key.A));
        Assert.Equal("-c", Steps(machine.End));
        Assert.Equal("", Steps(machine.Execute));
    }

    [Fact]
    public void States_of_the_scene_are_passed_over_once_destroyed()
    {
        var machine = new MonoStateMachine<StateMachineTests>(this);
        Noted a = new("a"), b = new("b");
        machine.SetCurrentState(a);
        Assert.Equal("-a +b", Steps(() => machine.ChangeState(b)));
        Assert.Equal("-b +a", Steps(machine.RevertToPreviousState));
        // A destroyed state gets no calls, neither Execute nor Exit, so going back to b gives only
        // +b. Going back once more leaves b, finds a destroyed and ends with a warning instead of
        // entering it.
        a.Destroyed = true;
        Assert.Equal("", Steps(machine.Execute));
        Assert.Equal("+b", Steps(machine.RevertToPreviousState));
        Assert.Equal("-b", Steps(machine.RevertToPreviousState));
        Assert.Equal(["Warning: 该状态不存在"], Log);
    }

    sealed class Widget
    {
        /// <summary>
        /// Declared out of order on purpose: the machine begins with First, whose value is 0, not
        /// with Last, which is written first.
        /// </summary>
        public enum Mode { Last = 2, First = 0, Second = 1 }

        public readonly List<string> Steps = [];

        abstract class Step : IState<Widget>
        {
            protected Step() { }

            public override void Enter() => Root.Steps.Add($"+{GetType().Name}");

            public override void Execute() => Root.Steps.Add(GetType().Name);

            public override void Exit() => Root.Steps.Add($"-{GetType().Name}");
        }

        /// <summary>
        /// The name has to be "State" followed by the enum member, and the class has to be nested
        /// in the widget, or the machine can't find it.
        /// </summary>
        sealed class StateFirst : Step;

        sealed class StateSecond : Step;

        sealed class StateLast : Step;
    }

    [Fact]
    public void A_widget_finds_its_states_among_its_own_classes()
    {
        ExpectErrors("+StateA]不存在");
        var widget = new Widget();
        var machine = new IStateMachine<Widget, Widget.Mode>(widget);
        machine.Execute();
        machine.ChangeState(Widget.Mode.Last);
        Assert.Equal(["+StateFirst", "StateFirst", "-StateFirst", "+StateLast"], widget.Steps);
        // Key.A would need a class StateA inside Widget. The constructor already throws, so a
        // missing class shows before any state runs.
        var error = Assert.Throws<MissingMemberException>(() => new IStateMachine<Widget, Key>(widget));
        Assert.Equal($"请查看枚举类型[A]对应的状态类[{typeof(Widget).FullName}+StateA]不存在！", error.Message);
    }
}
