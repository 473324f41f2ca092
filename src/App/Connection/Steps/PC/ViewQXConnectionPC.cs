/*
 * Gives each of the two desktop modes its page group and title; StepLayout does the rest.
 */
namespace Wheelhouse.Connection;

/// <summary>The layout in steps for desktops.</summary>
public sealed class ViewQXConnectionPC : StepLayout
{
    void OnAPToogleValueChange() => OpenMode("APPages", "setting_connectguide_pc_btn");
    void OnStationToogleValueChange() => OpenMode("StationPages", "setting_connectguide_router_pc_btn");
}
