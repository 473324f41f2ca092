namespace Wheelhouse.Accounts;

/// <summary>The base of the records that screens hand to the account service.</summary>
public abstract class LumadexBaseObject;
