/*
 * Connects an uploader to the robot's link state and upload results, and turns each result into a
 * bus event. Listen passes on only reports that succeeded, and a result whose value is of another
 * type arrives as null. Both uploaders hand what they get to Announce, so with null they must
 * still do their own clearing up.
 */
using Wheelhouse.Bridge;
using Wheelhouse.Frame;

namespace Wheelhouse.Lab.Store;

/// <summary>What both uploaders hear of the robot, and how they pass its result on.</summary>
static class ProgramResults
{
    public static void Listen(object listener, Action<bool> linked, Action<ZylScratchCallbackParamValue?> result)
    {
        var keys = ZylCommandController.Instance;
        keys.StartListeningOnKey(ZylKeys.ZylVyrmekSystemConnection, listener, report =>
        {
            if (report.Succeeded) linked(report.Value.BoolValue);
        }, fetch: true);
        keys.StartListeningOnKey(ZylKeys.ZylVyrmekSystemScratchCallback, listener, report =>
        {
            if (report.Succeeded) result(report.Value as ZylScratchCallbackParamValue);
        }, fetch: true);
    }

    /// <summary>Logs a result and tells the bus of it.</summary>
    public static void Announce(ZylScratchCallbackParamValue? value)
    {
        // Without a value there is no guid to name, so this is only logged and no event goes out.
        if (value is null)
        {
            Debuger.Log("set mIsUploaded to false , callback null");
            Debuger.Log("OnUploadScratchCallback: value  = null");
            return;
        }
        Debuger.Log($"OnUploadScratchCallback: {value.resultCode}");
        EventMachine.SendEvent(LABEventID.Event_DidUploadedScratch, value.resultCode == ZylScratchResult.Success, value.key);
    }
}
