using Wheelhouse.Frame;

namespace Wheelhouse.Control;

/// <summary>The bus on which one robot tells its values, by <see cref="Bridge.ZylKeys"/>.</summary>
public sealed class RobotListener : BaseEventMachine;
