namespace Wheelhouse.Battle;

/// <summary>A peer sent something that no honest one does. The message is dropped and counted against it.</summary>
public sealed class BadMessageException(string reason) : Exception(reason)
{
    public static void ThrowUnless([System.Diagnostics.CodeAnalysis.DoesNotReturnIf(false)] bool condition, string reason)
    {
        if (!condition) throw new BadMessageException(reason);
    }
}
