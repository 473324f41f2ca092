using Engine;
using Wheelhouse.Control;

namespace Wheelhouse.Settings;

/// <summary>One row of the device page: a part of the robot, and what is wrong with it.</summary>
public sealed class DeviceMessageItem : Component
{
    [At("title")] readonly Text mTitle = null!;
    [At("info")] readonly Text mContent = null!;
    [At(".")] readonly States mLooks = null!;

    public void SetInfo(int messageType, string part, string content)
    {
        mLooks.Set("error", messageType == MessageEntity.Error);
        mTitle.Value = part;
        mContent.Value = content;
    }
}
