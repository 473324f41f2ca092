using Engine;

namespace Wheelhouse.Maintenance;

/// <summary>Shows a text as a list, one row for each line. Rows that a longer text needed stay hidden for the next.</summary>
public sealed class FirmwareUpgradeTipsTextStyle : Component
{
    string mContxtString = "";

    /// <summary>Shows a text. An empty one changes nothing.</summary>
    public void SetContext(string? text)
    {
        if (string.IsNullOrEmpty(text) || text == mContxtString) return;
        mContxtString = text;
        string[] lines = text.Split('\n', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries);
        while (Node.Children.Count < lines.Length) Scene.Open("FirmwareNoteRow", Node);
        for (int i = 0; i < Node.Children.Count; i++)
        {
            Node.Children[i].Active = i < lines.Length;
            if (i < lines.Length) Node.Children[i].Get<Text>("Text").Value = lines[i];
        }
    }
}
