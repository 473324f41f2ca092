namespace Wheelhouse.Accounts;

/// <summary>What the questions service says: whether this user has answered, or closed the card.</summary>
public sealed record QX_Response(bool answered_status);
