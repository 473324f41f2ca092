namespace Wheelhouse.Lab.Web;

/// <summary>The change of layout that a page's margins follow.</summary>
public enum WebViewAnimation { None, PageGrows, PageShrinks, VideoGrows, VideoShrinks }
