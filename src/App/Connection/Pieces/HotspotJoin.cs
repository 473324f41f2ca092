using Wheelhouse.Bridge;

namespace Wheelhouse.Connection;

/// <summary>Joins a robot's hotspot from a list: at once where the machine knows it, else after asking for its password.</summary>
/// <param name="answered">Told the network's name and whether it was joined.</param>
sealed class HotspotJoin(WiFiList list, JoinPop pop, JoinTexts texts, Action<string, bool> answered)
{
    public void Choose(string name)
    {
        if (list[name] is not { Connected: true }) OnGoForLinkBtnClickApPanel(name);
    }

    /// <summary>The next try asks for the password.</summary>
    public void Fail(string name) => pop.Fail(() =>
    {
        list[name]?.HasPassword = false;
        OnGoForLinkBtnClickApPanel(name);
    });

    void OnGoForLinkBtnClickApPanel(string name)
    {
        if (list[name] is not { } network) list.Refresh();
        else if (network.HasPassword) Join(WiFiSelection.Saved(name));
        else pop.Ask(name, null, forCode: false, password => OnPasswordPopComfirmBtnClickApPanel(name, password));
    }

    void OnPasswordPopComfirmBtnClickApPanel(string name, string password) => Join(new(name, password));

    void Join(WiFiSelection network) => pop.Join(network, texts, (_, joined) => answered(network.Name, joined));
}
