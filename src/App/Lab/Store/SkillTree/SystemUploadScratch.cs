/*
 * Tracks uploads of the tree's entries with one busy flag and an "upload" mark on each entry.
 * start clears the marks, then listens for the robot's reports and for upload requests. A request
 * raises the flag; a result lowers it and marks the entry whose scriptId is the result's key. When
 * the link is lost, the marks are cleared again.
 */
using Wheelhouse.Bridge;
using Wheelhouse.Frame;

namespace Wheelhouse.Lab.Store;

/// <summary>Marks entries of <see cref="SkillsManager"/> as uploaded when the robot's results come. Nothing starts it.</summary>
public sealed class SystemUploadScratch : ISystem
{
    UploadScratchType uploadType;
    /// <summary>
    /// True from an accepted request until a result comes, even an empty one. Requests that come in
    /// between are dropped with a line in the log.
    /// </summary>
    bool mIsUploaded;

    public bool mIsConnection { get; private set; }

    public void start()
    {
        OnInitScratchState();
        ProgramResults.Listen(this, OnConnection, OnUploadScratchCallback);
        EventMachine.Register(LABEventID.Event_UploadScratch, OnUploadScratchItemData);
    }

    public void stop()
    {
        // Ends both subscriptions that ProgramResults.Listen made, since they were made in the
        // name of this object.
        ZylCommandController.Instance.StopListening(this);
        EventMachine.Unregister(LABEventID.Event_UploadScratch, OnUploadScratchItemData);
    }

    /// <summary>The index of the last entry with that number, or -1.</summary>
    public static int FindUploadedSkill(List<string> blocks, string? fkey) =>
        blocks.FindLastIndex(id => $"{SkillsManager.GetValue<int>(id, "scriptId")}" == fkey);

    public static void OnUploadScratchAllData() { }

    public void OnUploadScratchIndex(List<string> blocks, int index)
    {
        if (index < blocks.Count)
        {
            Debuger.Log($"upload scratch index: {index}");
        }
        else
        {
            Debuger.Log($"blocks count ={blocks.Count} , error!");
            SetUploading(false, "index >= blocks.count");
        }
    }

    static void OnInitScratchState()
    {
        // Sets the marks one by one in memory, and the single save below writes them together.
        foreach (string id in SkillsManager.GetAllSkillsNode()) SkillsManager.SetValue(false, id, "upload");
        SkillsManager.SaveLABToXML();
        SystemUploadDsp.OnInitScratchState();
    }

    void OnConnection(bool connected)
    {
        mIsConnection = connected;
        if (!connected) OnInitScratchState();
    }

    void OnUploadScratchItemData(string id)
    {
        if (mIsUploaded)
        {
            Debuger.Log("OnUploadScratchItemData : is uploaded");
            return;
        }
        uploadType = UploadScratchType.Single;
        SetUploading(true, "upload one");
        OnUploadScratchIndex([id], 0);
        Debuger.Log("OnUploadScratchItemData");
    }

    void OnUploadScratchCallback(ZylScratchCallbackParamValue? value)
    {
        // Lowered here because an empty result leaves the method before SetUploading is reached.
        if (value is null) mIsUploaded = false;
        ProgramResults.Announce(value);
        if (value is null || uploadType != UploadScratchType.Single) return;
        SetUploading(false, "upload single");
        var all = SkillsManager.GetAllSkillsNode();
        // The key is compared as text: a scriptId of 1700000000 matches the key "1700000000". A
        // program that is not in the tree gives -1 and changes no mark.
        int index = FindUploadedSkill(all, value.key);
        Debuger.Log($"OnUploadScratchCallback single index: {index}");
        if (index < 0) return;
        SkillsManager.SetValue(value.resultCode == ZylScratchResult.Success, all[index], "upload");
        // The index counts in the list that was just read, so it holds only as long as no entry is
        // added or deleted.
        EventMachine.SendEvent(LABEventID.Event_UpdateScratch, index);
    }

    void SetUploading(bool uploading, string why)
    {
        mIsUploaded = uploading;
        Debuger.Log($"set mIsUploaded to {(uploading ? "true" : "false")} , {why}");
    }
}
