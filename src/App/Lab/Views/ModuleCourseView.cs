using Wheelhouse.Lab.Web;

namespace Wheelhouse.Lab.Views;

/// <summary>The course.</summary>
public sealed class ModuleCourseView() : ModuleBaseView(WebPageType.CoursePage, back: VirtualControlEvent.GoGuideMenu);
