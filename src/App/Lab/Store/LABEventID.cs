namespace Wheelhouse.Lab.Store;

/// <summary>The lab's events, with the values they carry. An answer is an Action&lt;bool&gt;, or null.</summary>
public enum LABEventID
{
    Event_OpenBlock = 3,

    /// <summary>[int index in the store's list, or -1]: the robot has said something about that program.</summary>
    Event_UpdateScratch = 4,

    /// <summary>[string guid, string sign]: a program was deleted, and the robot should forget it.</summary>
    Event_DeleteScratch = 5,

    /// <summary>[string guid, answer]: sends a stored program to the robot.</summary>
    Event_UploadScratch = 6,

    /// <summary>[<see cref="ZylScratchProject"/>, answer]: sends a program that need not be stored.</summary>
    Event_UploadScratchWithProject = 7,

    /// <summary>[bool uploaded, string guid]: the robot's result. False for an installed skill, too.</summary>
    Event_DidUploadedScratch = 8,

    /// <summary>[string guid, int slot, answer]</summary>
    Event_InstallSkill = 9,

    /// <summary>[int slot, answer]</summary>
    Event_UninstallSkill = 10,

    /// <summary>[bool focused]</summary>
    Event_InBackground = 11,

    Event_UICloseLab = 12,
    Event_UIOpenSimulatorPage = 14,
    Event_UICloseCodePage = 15,
    Event_UICloseSimulatorPage = 16,

    /// <summary>[bool expanded]</summary>
    ModuleFPVExpand = 17,

    /// <summary>[bool expanded]</summary>
    ModuleWebPageExpand = 18,

    EnterProgramList = 19,
}
