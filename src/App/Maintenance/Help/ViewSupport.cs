/*
 * Leads from six cells to help. Five go through Open, which prefers the address that
 * ZylServerURLManager has for the entry and otherwise has HelpPages write a local page; the sixth
 * opens the feedback view inside the app.
 */
using Wheelhouse.Frame;
using Wheelhouse.Services;

namespace Wheelhouse.Maintenance;

/// <summary>Six ways to help: five pages in the system's browser, and the feedback page.</summary>
public sealed class ViewSupport() : TransientView(ModuleType.MT_Support)
{
    protected override void OnCreate()
    {
        base.OnCreate();
        HideResidentMessage();
    }

    void OnBackButtonClick() => Close();

    void OnCellItem1Click() => Open(ZylServerURL.AfterSaleProductSupport);

    void OnCellItem2Click() => Open(ZylServerURL.AfterSaleFixSupport);

    void OnCellItem3Click() => Open(ZylServerURL.AfterSaleInstruction);

    void OnCellItem4Click() => Open(ZylServerURL.AfterSaleMarkerDownload);

    void OnCellItem5Click() => Open(ZylServerURL.AfterSaleOnlineService);

    void OnCellItem6Click() => CommonEvents.OpenView(ModuleType.MT_FeedBack);

    void Open(ZylServerURL entry)
    {
        // HelpPages.Write knows only the five entries used above; another would throw an exception
        // that isn't caught here. A missing help resource is an IOException, so it ends in the
        // same toast as a failed write.
        try { OpenURL(ZylServerURLManager.GetPage(entry) ?? HelpPages.Write(entry, Scene.Templates.Theme)); }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Debuger.LogError($"The help page can't be written: {error.Message}");
            Toast.Tell("common_save_file_failed", ToastSheme.Error);
        }
    }

    static void OpenURL(Uri address) => Links.Open(address);
}
