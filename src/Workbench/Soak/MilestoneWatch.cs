/*
 * Reports to the journal what a soak run reaches, from two sources: events as they are sent, and a
 * look at the running program that its owner asks for at intervals. States that last are kept in
 * one set while they hold, so a photo open through many looks counts once, and again only after it
 * was gone. The end of a match against a rival is read from that set too.
 */
using Engine;
using Wheelhouse.Accounts;
using Wheelhouse.Battle;
using Wheelhouse.Frame;
using Wheelhouse.Media;

namespace Wheelhouse.Workbench;

/// <summary>Tells the journal which milestones the current application reaches.</summary>
sealed class MilestoneWatch
{
    readonly Journal journal;
    readonly HashSet<Milestone> lasting = [];
    bool wasLinked;

    public MilestoneWatch(Journal journal)
    {
        this.journal = journal;
        EventMachine.It.Sent += OnSent;
    }

    /// <summary>Looks for the milestones that no event announces.</summary>
    public void Look(bool playsRival)
    {
        // Passes on only the start. When the rival stops playing the mark stays, for OnSent to
        // find once a room or lobby is entered.
        if (playsRival) Set(Milestone.MatchOfTwoStarted, true);
        var album = UIViewRoot.Find<ViewMediaLibrary>()?.Node;
        Set(Milestone.PhotoViewed, album?.GetAll<PhotoDetail>(hidden: false).Any() == true);
        Set(Milestone.VideoPlayed, album?.GetAll<VideoHandle>(hidden: false).Any() == true);
        Set(Milestone.Calibrated, InfoShow.Layer?.GetAll<Text>()
            .Any(static text => text.Value == Languages.GetTextByKey("calibrate_popup_result_suc_desc")) == true);
    }

    void OnSent(string name, object?[] values)
    {
        switch (name, values)
        {
            case (nameof(CommonEventID.Event_RobotIsConnect), [bool linked, ..]):
                // Reports of no link before the first connection are no loss, and true, false,
                // false counts one.
                if (wasLinked && !linked) journal.Reach(Milestone.LinkLost);
                wasLinked = linked;
                break;
            case (nameof(Play.ChallengerEventID.ReadyAnimaEnd), _): journal.Reach(Milestone.ChallengeStarted); break;
            case (nameof(BattleEventID.EventID_EnterRoom) or nameof(BattleEventID.EventID_EnterLobby), _):
                // Remove runs first, so the mark goes even when no JudgeData is found; that match
                // does not count as finished, but the next can count as started.
                if (lasting.Remove(Milestone.MatchOfTwoStarted) && BattleData.Find(nameof(JudgeData)) is not null)
                    journal.Reach(Milestone.MatchOfTwoFinished);
                break;
            case (nameof(Lab.Web.VirtualRealControlEvent.Start), []): Set(Milestone.ProgramRun, true); break;
            case (nameof(Lab.Web.VirtualRealControlEvent.Complete), []): Set(Milestone.ProgramRun, false); break;
            case (nameof(FUEventID.Event_UpgradeStatus), [1, ..]): journal.Reach(Milestone.FirmwareInstalled); break;
            case (nameof(CommonEventID.Event_Logic_Logout), _): journal.Reach(Milestone.SignedOut); break;
            case (nameof(CommonEventID.Event_Logic_LoginSucess), _):
                journal.Reach(AccountManager.Instance.IsLocalUser ? Milestone.SignedInWithoutAccount : Milestone.SignedInWithAccount);
                break;
        }
    }

    /// <summary>A milestone that lasts counts when it begins.</summary>
    void Set(Milestone milestone, bool holds)
    {
        if (!holds) lasting.Remove(milestone);
        else if (lasting.Add(milestone)) journal.Reach(milestone);
    }
}
