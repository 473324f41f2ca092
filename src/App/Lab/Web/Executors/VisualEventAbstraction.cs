/*
 * Links armour hits and person detection to a page's steps: "attacked" adds a listener whose hits
 * let the page go on, "dection" picks what the robot looks for, and Stop ends both.
 */
using Wheelhouse.Bridge;

namespace Wheelhouse.Lab.Web;

/// <summary>Reports hits, and has the robot look for people, for a page that sends its program step by step.</summary>
public sealed class VisualEventAbstraction : VirtualMessageAbstraction
{
    public override void OnDestroyAbstraction()
    {
        base.OnDestroyAbstraction();
        mControl?.RemoveListener(ZylKeys.ZylArmorUnderAttack, OnHit);
    }

    public override void OnReceivedMessage(VirtualWebMessage message)
    {
        if (message.Path == "attacked")
        {
            Robot?.AddListener(ZylKeys.ZylArmorUnderAttack, OnHit);
        }
        else if (message.Path == "dection")
        {
            // A missing or unknown type selects Pose.
            Robot?.SendDetectionEnable(message.Number("type") switch
            {
                1 => ZylDetectionType.HeadAndShoulder,
                2 => ZylDetectionType.Human,
                _ => ZylDetectionType.Pose,
            });
        }
    }

    public override void Stop()
    {
        // Detaches through mControl, so it works without a link; the command below needs a linked
        // robot.
        mControl?.RemoveListener(ZylKeys.ZylArmorUnderAttack, OnHit);
        Robot?.SendDetectionEnable(ZylDetectionType.Off);
    }

    void OnHit(int armor) => webView?.EvaluateJS(PageScripts.ContinueAfterHit(armor));
}
