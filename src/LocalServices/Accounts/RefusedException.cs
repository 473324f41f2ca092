namespace Wheelhouse.Services;

/// <summary>Ends the work on a request; nothing of it is saved.</summary>
sealed class RefusedException(Refusal why) : Exception(why.ToString())
{
    public Refusal Why => why;
}
