using Engine;
using Wheelhouse.Bridge;

namespace Wheelhouse.Virtual;

/// <summary>The way between application and robot. It stands soon after it was opened to the address where the robot is.</summary>
sealed class Link(Scene scene)
{
    /// <summary>Seconds until an opened link stands.</summary>
    const float Delay = 0.5f;

    readonly Configuration configuration = Configuration.Current;
    string address = "";
    ulong port;
    bool open;

    public event Action? Changed;

    public bool IsUp { get; private set; }

    /// <summary>Whether something keeps the two apart, as walls do.</summary>
    public bool Cut
    {
        get;
        set
        {
            field = value;
            Settle();
        }
    }

    public void Take(ZylConnectionKeys word, Payload payload)
    {
        switch (word)
        {
            case ZylConnectionKeys.SetWiFiIP: address = payload.Text ?? ""; break;
            case ZylConnectionKeys.SetWiFiPort: port = payload.Number ?? 0; break;
            case ZylConnectionKeys.Open: scene.Tasks.Run(Open()); break;
            case ZylConnectionKeys.Close:
                open = false;
                Settle();
                break;
        }
    }

    IEnumerator<Wait> Open()
    {
        open = address == configuration.RobotAddress && port == (ulong)configuration.LinkPort;
        yield return Wait.Seconds(Delay);
        Settle();
    }

    void Settle()
    {
        if (IsUp == (open && !Cut)) return;
        IsUp = !IsUp;
        Changed?.Invoke();
    }
}
