namespace Wheelhouse.Virtual;

/// <summary>The error number in a reply.</summary>
enum ReplyError { None, NoLink, NoValue, Refused }
