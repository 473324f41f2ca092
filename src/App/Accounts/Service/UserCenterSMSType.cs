namespace Wheelhouse.Accounts;

/// <summary>What a code sent to a phone is for.</summary>
public enum UserCenterSMSType { UserCenterSMSType_Bind = 1, UserCenterSMSType_Register = 2, UserCenterSMSType_ResetPass = 3 }
