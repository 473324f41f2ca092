namespace Wheelhouse.Media;

/// <summary>What the library's system, page, grid and pager tell each other.</summary>
public enum MediaLibraryEvent
{
    /// <summary>An entry and its index at total: open the pager there.</summary>
    Event_ShowDetail,

    /// <summary>True hides the pager's controls, false shows them.</summary>
    Event_DetailFullScreen,

    /// <summary>A list of entries whose files are gone.</summary>
    Event_DeleteMediaUI,

    /// <summary>A list of entries whose files are to be deleted.</summary>
    Event_DeleteMedia,

    /// <summary>Whether entries are being selected.</summary>
    Event_ShowMulDeleteUI,

    Event_UpdateMulDelSelectNum,

    /// <summary>An entry that is to be saved among the user's pictures.</summary>
    Event_ShareMedia,

    /// <summary>A photo whose whole file is wanted, and a callback that is told whether it came and its name.</summary>
    Event_LoadMedia,

    /// <summary>A list of videos that were taken before the visit, but whose files are finished only now.</summary>
    Event_AddMediaUI,
}
