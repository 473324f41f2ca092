using Engine;
using Wheelhouse.Bridge;

namespace Wheelhouse.Settings;

/// <summary>A column for each Wi-Fi channel: the busier the channel, the taller. It can be fed while it is hidden.</summary>
public sealed class ChannelChart : Component
{
    const float FullHeight = 316, GrowSeconds = 0.2f, WidestColumn = 132, WidestBar = 50, WidestGap = 12;

    /// <summary>The noise, in dBm, from which a channel is drawn red.</summary>
    const int Busy = -69;

    readonly Dictionary<int, Node> columns = [];

    /// <summary>The user wants another channel than the current one.</summary>
    public event Action<int>? Chosen;

    /// <summary>The robot's channel, marked with the next report; -1 until it is known.</summary>
    public int mCurrChannel { get; set; } = -1;

    Node mChannelContent => Node["Viewport/Content"];

    public static float BarHeight(int noise) => FullHeight * Math.Clamp((noise + 100) / 40f, 0.1f, 1);

    /// <summary>Shows the spinner until the next report.</summary>
    public void ShowWaiting() => Node["loading"].Active = true;

    public void Show(ZylWiFiSNRParamValue report)
    {
        Node["loading"].Active = false;
        foreach (var entry in report.channels)
        {
            var column = ColumnOf(entry.channel);
            column.Get<Text>("Value").Value = $"{entry.value}";
            column.Get<States>()!.Set("busy", entry.value >= Busy);
            column.Get<States>()!.Set("current", entry.channel == mCurrChannel);
            Grow(column["Show"], BarHeight(entry.value));
        }
    }

    public void Clear()
    {
        foreach (var column in columns.Values) column.Destroy();
        columns.Clear();
    }

    /// <summary>Many channels share the card's width; with both bands there may be forty.</summary>
    void FitColumns()
    {
        float share = mChannelContent.Width / columns.Count, gap = Math.Min(WidestGap, share / 12);
        float width = Math.Min(WidestColumn, share - gap);
        mChannelContent.Get<Stack>()!.Spacing = gap;
        foreach (var column in columns.Values)
        {
            column.Width = width;
            column["Back"].Width = column["Show"].Width = Math.Min(WidestBar, width * 0.7f);
        }
    }

    Node ColumnOf(int channel)
    {
        if (columns.TryGetValue(channel, out var known)) return known;
        var column = columns[channel] = Scene.Open("ChannelColumn", mChannelContent);
        column.Name = $"channel{channel}";
        column.Get<Text>("Num").Value = $"{channel}";
        column.Get<Button>()!.Click += () =>
        {
            if (channel != mCurrChannel) Chosen?.Invoke(channel);
        };
        FitColumns();
        return column;
    }

    void Grow(Node bar, float to)
    {
        float from = bar.Height;
        Scene.Tweens.Stop(bar);
        if (from != to) Scene.Tweens.Run(bar, GrowSeconds, t => bar.Height = float.Lerp(from, to, t)).With(Eases.SineOut);
    }
}
