using Engine;

namespace Wheelhouse.Frame;

// What start-up and states ask of parts that aren't built yet. Whoever builds one takes its lines out of here.

/// <summary>Leads past the setup, which so counts as never begun.</summary>
sealed class SystemGuidance : ISystem
{
    public void start() => EventMachine.Register(CommonEventID.Event_Logic_EnterGuidance, OnEnterGuidance);

    void OnEnterGuidance(object?[] args) => EventMachine.SendEvent(CommonEventID.Event_Logic_Guidance, false);
}

sealed class SystemMotorAddress : ISystem;
sealed class SystemTutorial : ISystem;
