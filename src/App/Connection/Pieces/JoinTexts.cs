namespace Wheelhouse.Connection;

/// <summary>The text keys of a <see cref="JoinPop"/> in its three states.</summary>
/// <param name="Waiting">On the button, until there is an answer.</param>
public sealed record JoinTexts(string Joining, string Joined, string Failed, string Waiting = JoinTexts.Confirm)
{
    public const string Confirm = "setting_connectguide_routerguide2_pc_btn_comfirm";
    public const string Retry = "setting_connectguide_routerguide2_pc_btn_retry";

    const string Popup = "setting_connectguide_routerguide2_pc_popup_";

    public static JoinTexts Robot { get; } = new(Popup + "connecting", Popup + "connect_ok", Popup + "connect_fail");
    public static JoinTexts Router { get; } = new(Popup + "connecting_router", Popup + "connect_ok_router", Popup + "connect_fail_router");

    /// <summary>The texts of the layout that names its pages in plain words.</summary>
    public static JoinTexts Plain { get; } =
        new("connection_plain_joining", "connection_plain_joined", "connection_plain_failed", "connection_plain_btn");
}
