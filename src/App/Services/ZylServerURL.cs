namespace Wheelhouse.Services;

/// <summary>The services and pages on the web that the application knows.</summary>
public enum ZylServerURL
{
    CountryCode = 3,
    FirmwareAddress = 4,

    UserCenterLogin = 5,
    UserCenterLoginByPhone = 6,
    UserCenterLoginByEmail = 7,
    UserCenterLogout = 8,
    UserCenterRegisterByPhone = 9,
    UserCenterRegisterByEmail = 10,
    UserCenterResetPasswordByPhone = 11,
    UserCenterResetPasswordByEmail = 12,
    UserCenterCheckWeakPassword = 13,
    UserCenterGetVerifyCode = 14,
    UserCenterSendVerifyCode = 15,
    UserCenterSendRandomCode = 16,
    UserCenterValidateToken = 17,
    UserCenterGetUserInfo = 18,
    UserCenterUpdateUserInfo = 19,

    // There is a page for each of several languages.
    UserCenterTermOfUse = 20,
    UserCenterPrivacyPolicy = 21,

    CloudeControl = 22,
    KestrovaVideoCourses = 23,
    KestrovaBlockGuide = 24,
    KestrovaPythonAPIDoc = 25,

    // These, too.
    AfterSaleProductSupport = 26,
    AfterSaleFixSupport = 27,
    AfterSaleInstruction = 28,
    AfterSaleMarkerDownload = 29,
    AfterSaleOnlineService = 30,

    Questionnaire = 31,
}
