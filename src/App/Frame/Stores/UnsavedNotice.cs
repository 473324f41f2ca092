namespace Wheelhouse.Frame;

/// <summary>Tells the user once that what was set lasts only until the program ends.</summary>
sealed class UnsavedNotice
{
    bool isTold;

    public static void Tell() => Application.Current.Part<UnsavedNotice>().TellOnce();

    void TellOnce()
    {
        if (isTold) return;
        isTold = true;
        Toast.Tell("settings_unsaved", ToastSheme.Error);
    }
}
