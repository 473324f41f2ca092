using Engine;
using Wheelhouse.Frame;

namespace Wheelhouse.Tools;

/// <summary>Throws once, when it is first shown, so that <see cref="CatchException"/> can be tried.</summary>
public sealed class ExceptionTest : Component
{
    protected override void OnStart() => throw new InvalidOperationException("The exception test was pressed");
}
