namespace Wheelhouse.Accounts;

/// <summary>The body of a post to the questions service.</summary>
public sealed record PostQuestionnaireModel(Qx_questionnaire qx_questionnaire, string slug);
