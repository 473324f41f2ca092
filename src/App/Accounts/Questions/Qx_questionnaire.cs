using System.Globalization;
using Wheelhouse.Bridge;
using Wheelhouse.Services;

namespace Wheelhouse.Accounts;

/// <summary>A user's answers, or the fact that the card was closed without any, as the service takes them.</summary>
public sealed class Qx_questionnaire
{
    const int Myself = 1, BothOfUs = 2;

    public int open, close, submission, answer_age, user_define, user_age;
    public string app_version = Application.Version, ques_version = Qx_Questionnaire_Const.ques_version;
    public string country = ZylCountryCodeManager.NameOf(ZylCountryCodeManager.defaultManager.CountryCode);
    public string country_code = ZylCountryCodeManager.defaultManager.CountryCode;
    public string mbrand = ZylControllerManager.Instance.GetNativeController().GetBrand(), ostype = ZylPlatform.Name;

    /// <summary>The driver's age group, in the first when that is the own one, else in the second.</summary>
    public string? answer_equal_user_age, answer_not_equal_user_age;

    public static Qx_questionnaire Closed() => new() { open = 1, close = 1, answer_equal_user_age = "0", answer_not_equal_user_age = "0" };

    /// <summary>The choices count from 1. The driver's list has one more age group at its beginning than the own one.</summary>
    public static Qx_questionnaire Answered(int ownAge, int driver, int driverAge)
    {
        bool sameAge = driverAge == ownAge + 1 || ownAge == 1 && driverAge == 1 || ownAge > 5 && driverAge > 6;
        string age = driverAge.ToString(CultureInfo.InvariantCulture);
        var record = new Qx_questionnaire { open = 1, submission = 1, answer_age = ownAge, user_define = driver, user_age = driverAge };
        (record.answer_equal_user_age, record.answer_not_equal_user_age) = driver switch
        {
            Myself => (age, "0"),
            BothOfUs => sameAge ? (age, "0") : (null, null),
            _ => ("0", age),
        };
        return record;
    }
}
