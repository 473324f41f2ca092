namespace Wheelhouse.Accounts;

/// <summary>The name and version under which the questions service knows this set of questions.</summary>
public static class Qx_Questionnaire_Const
{
    public const string ques_version = "1.1";

    public static string slug => NetworkConst.isQuestionnaireDebug ? "test_qx_questionnaire_userinfo" : "qx_questionnaire_userinfo";
}
