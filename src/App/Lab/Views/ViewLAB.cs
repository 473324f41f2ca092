/*
 * Runs the lab's entrance: its buttons open one of three module nodes or a link, and a go-home
 * message on the bus brings the entrance back. Modules are chosen by their index in one table,
 * which names the node and the analytics entry. While the view lives, its own color replaces the
 * scene's background. Links lead to the web site when one is configured, otherwise to packaged
 * guides or an offer of the course module.
 */
using Engine;
using Wheelhouse.Frame;
using Wheelhouse.Lab.Store;
using Wheelhouse.Lab.Web;
using Wheelhouse.Services;
using static Wheelhouse.Services.ZylServerURL;

namespace Wheelhouse.Lab.Views;

/// <summary>The lab's entrance: its three modules, and links to more.</summary>
public sealed class ViewLAB : UIView
{
    const int CourseModule = 0, IntroductionModule = 2;

    /// <summary>
    /// The index is the id that OnOpenModulePanel gets, so the order must agree with the constants
    /// above. A null name sends no analytics.
    /// </summary>
    static readonly (string View, string? AnalyticName)[] modules =
        [("ModuleCourseView", "lab_road_to_mastery"), ("ModuleCodeView", "lab_myprograme"), ("ModuleIntroductionView", null)];

    [At("ModulesRoot")] readonly Node modulesRoot = null!;
    [At("EntrancePanel")] readonly Node entrance = null!;

    Color camColOrigin = Color.Black;

    /// <summary>
    /// Whether there is a web site. Without one, the guides are pages of our own and our course stands in for the videos.
    /// </summary>
    static bool HasWebSite => Configuration.Current.HasHost("www");

    Color camColLAB => Scene.Templates.Theme.Color("lab.ground");

    protected override void OnCreate()
    {
        this.Bus(VirtualControlEvent.GoHome, OnWebPageGoHome);
        // Must be read before the next line overwrites it, since OnDestroy puts this value back.
        camColOrigin = Scene.Background;
        Scene.Background = camColLAB;
    }

    protected override void OnDestroy() => Scene.Background = camColOrigin;

    protected override void OnStart()
    {
        StatisticManager.Count(StatisticType.EnterLab);
        Loading.SetValue(1);   // the entrance is complete; the pages go on loading behind it
    }

    void OnWebPageGoHome() => entrance.Active = true;

    void OnOpenModulePanel(int id)
    {
        Debuger.Log($"lab----->Enter Module:{id}");
        entrance.Active = id == IntroductionModule;   // that one comes up over it
        // For an id such as 3 or -1, ElementAtOrDefault gives a tuple whose View is null, so the
        // pattern fails and the id is logged instead of an index throwing.
        if (modules.ElementAtOrDefault(id) is not ({ } view, var analyticName))
        {
            Debuger.LogError("lab------->Wrong ModuleID");
            return;
        }
        if (analyticName is not null)
            EventMachine.SendEvent(CommonEventID.Event_Analytic, "qx_app_function_stay_duration", analyticName, true);
        modulesRoot[view].Active = true;
    }

    void OnBackButtonCLick() => EventMachine.SendEvent(LABEventID.Event_UICloseLab);

    void OnVideoCourseButtonClick()
    {
        EventMachine.SendEvent(CommonEventID.Event_Analytic, "qx_app_page", "kestrova_videocourses");
        if (HasWebSite) OpenURL(ZylServerURLManager.defaultManager.GetURLString(KestrovaVideoCourses, debug: false)!);
        else OfferCourse();
    }

    void OfferCourse() =>
        Prompts.Ask("lab_link_videos_none", "lab_link_videos", () => OnOpenModulePanel(CourseModule), yes: "lab_link_videos_course");

    void OnBlockGuideButtonClick()
    {
        EventMachine.SendEvent(CommonEventID.Event_Analytic, "qx_app_page", "kestrova_programeguide");
        OpenGuide(KestrovaBlockGuide, PageSources.BlockGuide);
    }

    void OnPythonAPIDocButtonClick() => OpenGuide(KestrovaPythonAPIDoc, PageSources.PythonReference);

    void OpenGuide(ZylServerURL online, string packaged) =>
        OpenURL(HasWebSite ? ZylServerURLManager.defaultManager.GetURLString(online, debug: false)! : PageSources.Packaged(packaged));

    static void OpenURL(string address) => Links.Open(new(address));
}
