namespace Wheelhouse.Accounts;

/// <summary>The keys of a row in the table of parameters that are sent enciphered.</summary>
public static class CommonNetConsts
{
    /// <summary>The operation.</summary>
    public const string UserCenter_Key_EncryptApi = "api";

    /// <summary>The names of its parameters.</summary>
    public const string UserCenter_Key_EncryptParamsKey = "paramKey";
}
