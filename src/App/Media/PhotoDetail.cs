/*
 * Shows a photo in two stages, where a thumbnail can stand in until the whole file has been
 * decoded beside the main thread. Both reads go through LoadImageTexture and may finish in either
 * order, so isWhole decides which picture stays. A whole file that is missing is asked for from
 * the robot, and the answer leads back into LoadImageTexture.
 */
using Engine;
using Wheelhouse.Frame;

namespace Wheelhouse.Media;

/// <summary>A photo in the pager. Its thumbnail stands in until the whole one is read, or fetched from the robot.</summary>
public sealed class PhotoDetail : MediaPage
{
    [At("Image")] readonly Image image = null!;
    bool isWhole, wasAsked;

    public void LoadImageTexture(MediaEntity entry, bool thumbnail)
    {
        Entry = entry;
        string path = thumbnail ? Entry.thumbnailPathAndName : Entry.filePathAndName;
        ReadPicture(path, read =>
        {
            if (read.Error is null)
            {
                // A thumbnail that arrives after the whole photo is dropped; a whole photo
                // replaces whatever is shown.
                if (!thumbnail || !isWhole)
                {
                    image.Bitmap = read.Result;
                    isWhole = !thumbnail;
                }
            }
            else if (read.Error is FileNotFoundException && !thumbnail && !wasAsked)
            {
                // Only the first miss asks. If the file is still missing after a successful fetch,
                // wasAsked sends it to the error branch instead of round again.
                AskRobot();
            }
            else
            {
                Debuger.LogError(read.Error is FileNotFoundException
                    ? $"PhotoDetail----->加载了不存在的图片: isThumb:{thumbnail} path: {path}"
                    : $"PhotoDetail----->catch exception:{read.Error.Message}: {path}");
                if (!thumbnail) Fail("media_library_toast_photo_failed");
            }
        });
    }

    public override void ScrollCellReturn()
    {
        // Raises Returns, which makes reads and fetches still under way for the old entry come to
        // nothing.
        base.ScrollCellReturn();
        image.Bitmap = null;
        isWhole = false;
        wasAsked = false;
    }

    void AskRobot()
    {
        int asked = Returns;
        wasAsked = true;
        EventMachine.SendEvent(MediaLibraryEvent.Event_LoadMedia, Entry, (Action<bool, string>)OnFetched);

        void OnFetched(bool success, string name)
        {
            if (Destroyed || asked != Returns) return;
            if (success) LoadImageTexture(Entry, thumbnail: false);
            else Fail("media_library_toast_pull_photo_failed");
        }
    }
}
