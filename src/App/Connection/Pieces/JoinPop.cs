/*
 * Asks for a password or reports on a join, in one node with two faces that Show switches between.
 * Ask keeps the caller's confirmation in next. Join waits a frame, hands the network to the
 * machine and keeps the caller in answered until a result comes. The caller then calls Succeed or
 * Fail, which put the outcome on the same button and store what follows its press.
 */
using Engine;
using Wheelhouse.Bridge;
using Wheelhouse.Frame;

namespace Wheelhouse.Connection;

/// <summary>The prompt that asks for a network's password, joins the network and says how that went. Its buttons close it.</summary>
public sealed class JoinPop : Component, ICancel
{
    [At("PasswordInput")] readonly Node prompt = null!;
    [At("PasswordInput/TextSsid")] readonly Text title = null!;
    [At("PasswordInput/InputField")] readonly WiFiField password = null!;
    [At("PasswordInput/ComfirmBtn/Content/Label")] readonly Text confirmLabel = null!;
    [At("ConnectSubPage")] readonly Node progress = null!;
    [At("ConnectSubPage/Text")] readonly Text message = null!;
    [At("ConnectSubPage/ComfirmBtn")] readonly Button button = null!;
    [At("ConnectSubPage/ComfirmBtn/Content/Label")] readonly Text buttonLabel = null!;
    [At(".")] readonly States looks = null!;
    readonly ZylNativeController machine = WiFiSettings.Machine;
    JoinTexts texts = JoinTexts.Robot;
    /// <summary>
    /// Run by OnComfirmBtnClick after the prompt has closed; null means that a press only closes
    /// it.
    /// </summary>
    Action? next;
    /// <summary>
    /// Set a frame after Join, and cleared by End and by closing. A result that comes while it is
    /// null is only logged.
    /// </summary>
    Action<int>? answered;
    bool checksLength;

    /// <summary>The user doesn't wait for the answer: the page goes back.</summary>
    public event Action? Abandoned;

    public bool IsJoining => answered is not null;

    /// <param name="forCode">The password goes into a pairing code, which holds only so much.</param>
    public void Ask(string heading, string? known, bool forCode, Action<string> confirmed)
    {
        Show(null);
        title.Value = heading;
        password.Value = known ?? "";
        checksLength = forCode;
        confirmLabel.Key = forCode ? "account_next_btn" : "connection_join_btn";
        // The field is read when the user confirms, so the caller gets what was typed and not what
        // was known.
        next = () => confirmed(password.Value);
        password.Focus();
    }

    /// <param name="done">Told whether the network was joined; it goes on with <see cref="Succeed"/> or <see cref="Fail"/>.</param>
    public void Join(WiFiSelection network, JoinTexts texts, Action<WiFiSelection, bool> done)
    {
        Debuger.Log($"ConnectWiFi: {network.Name}");
        this.texts = texts;
        Show("joining");
        message.Key = texts.Joining;
        buttonLabel.Key = texts.Waiting;
        // Result 0 means joined; any other number is passed on as a failure.
        Run(ConnectWifi(network, result => done(network, result == 0)));
    }

    public void Succeed(Action? then = null) => End("joined", texts.Joined, JoinTexts.Confirm, then);

    public void Fail(Action retry) => End("failed", texts.Failed, JoinTexts.Retry, retry);

    public void Hide() => Node.Active = false;

    public void Cancel() => Hide();

    protected override void OnEnable() => machine.OnWLANWiFiSelectedCallback += OnWLANWiFiSelectedCallback;

    protected override void OnDisable()
    {
        // Closing the prompt gives up the answer, so a late result can't call back into a page
        // that has moved on.
        answered = null;
        machine.OnWLANWiFiSelectedCallback -= OnWLANWiFiSelectedCallback;
    }

    IEnumerator<Wait> ConnectWifi(WiFiSelection network, Action<int> done)
    {
        yield return Wait.Frame;   // the prompt is drawn first
        // Set before the request, so that a result reported during the call finds its receiver.
        answered = done;
        machine.PerformWiFiSelection(network);
    }

    void OnWLANWiFiSelectedCallback(int result)
    {
        Debuger.Log($"ConnectWiFi Ret: {result}");
        // With another selection still pending, this result is passed over; the one that leaves
        // none pending is delivered.
        if (machine.PendingSelections == 0) answered?.Invoke(result);
    }

    void End(string state, string text, string label, Action? then)
    {
        Show(state);
        message.Key = text;
        buttonLabel.Key = label;
        next = then;
        answered = null;
        Scene.Focus.Set(button);
    }

    /// <param name="state">Null for the password.</param>
    void Show(string? state)
    {
        Node.Active = true;
        prompt.Active = state is null;
        progress.Active = state is not null;
        // At most one look is on: "failed" clears the other two, and null clears all three.
        foreach (string one in (string[])["joining", "joined", "failed"]) looks.Set(one, one == state);
    }

    void OnComfirmBtnClick()
    {
        // A password too long for a code keeps the prompt open, and Check shows the reason.
        if (prompt.Active && checksLength && !password.Check()) return;
        // Closing comes first because next may open the prompt again, as a retry does; the other
        // way round would hide it at once.
        Hide();
        next?.Invoke();
    }

    void Abandon()
    {
        Hide();
        Abandoned?.Invoke();
    }
}
