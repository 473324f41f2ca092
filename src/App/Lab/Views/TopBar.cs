namespace Wheelhouse.Lab.Views;

/// <summary>The bar of our own above a web page.</summary>
static class TopBar
{
    /// <summary>How high the bar is: 100 on a screen that is 1920 wide.</summary>
    public static int Pixels => (int)(Application.Current.Scene.Screen.X * 0.052083332f + 0.5f);
}
