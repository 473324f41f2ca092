/*
 * Runs two tasks side by side: one writes the running text, the title and the code in turn, a
 * longer prefix each frame, while the other repeats a sound. They share isCodeShowOver, which the
 * typing task clears on its first step and sets at its end, and which ends the sound loop.
 * StartShow resets first, so a new program replaces one that is still being typed.
 */
using Engine;
using Wheelhouse.Frame;

namespace Wheelhouse.Cockpit;

/// <summary>Types a program out as a terminal would: one visible character a frame, without its comment lines.</summary>
public sealed class PyCodeShowPanel : Component
{
    const string RunningTemplate = "Running...", cursorTemplate = "<color=\"#31DDF788\">█</color>";
    const string tittleTemplate1 = "<color=\"#2FD2EBFF\">[</color> ", tittleTemplate2 = " <color=\"#2FD2EBFF\">]</color>";
    const float SoundSeconds = 0.65f;

    [At("Panel/RunningText")] readonly Text runningText = null!;
    [At("Panel/TittleText")] readonly Text tittleText = null!;
    [At("Panel/CodeMask/CodeText")] readonly Text codeText = null!;
    [At("Panel/CodeMask")] readonly ScrollRect scroll = null!;
    FrameTask? typing, sound;

    public bool isCodeShowOver { get; private set; } = true;

    protected override void OnCreate() => Init();

    public void Init() => Reset();

    public void Reset()
    {
        // Both tasks stop before the texts are cleared, or the old typing would write into them
        // again.
        typing?.Stop();
        sound?.Stop();
        runningText.Value = "";
        tittleText.Value = "";
        codeText.Value = "";
        scroll.Offset = default;
        isCodeShowOver = true;
    }

    /// <param name="speed">Has no effect: each visible character takes one frame.</param>
    public void StartShow(string title, string program, float speed = 0)
    {
        Reset();
        program += " ";
        Debuger.LogWarning($"PyCodeShowPanel:----->content: {program}");
        typing = Run(IShowText(title, string.Join('\n', program.Split('\n').Where(static line => !line.TrimStart().StartsWith('#')))));
        // Started after the typing, whose first step clears the flag: with the flag still set, the
        // loop would end without a sound.
        sound = Run(IPlayAudioClip());
    }

    IEnumerator<Wait> IShowText(string title, string code)
    {
        isCodeShowOver = false;
        foreach (int length in Steps(RunningTemplate))
        {
            runningText.Value = RunningTemplate[..length];
            yield return Wait.Frame;
        }
        foreach (int length in Steps(title))
        {
            tittleText.Value = tittleTemplate1 + Text.Escape(title[..length]) + tittleTemplate2;
            yield return Wait.Frame;
        }
        foreach (int length in Steps(code))
        {
            // Cutting before escaping keeps the cut out of an escape sequence. The cursor shows at
            // lengths 1, 6, 11 and so on, except where Steps skips that length.
            codeText.Value = Text.Escape(code[..length]) + ((length - 1) % 5 == 0 ? cursorTemplate : "");
            scroll.Offset = new(0, codeText.Node.Size.Y);
            yield return Wait.Frame;
        }
        // Steps skips spaces at the end, so the last frame can lack them and can still show the
        // cursor.
        codeText.Value = Text.Escape(code);
        isCodeShowOver = true;
    }

    IEnumerator<Wait> IPlayAudioClip()
    {
        while (!isCodeShowOver)
        {
            Scene.PlaySound("typing");
            yield return Wait.Seconds(SoundSeconds);
        }
    }

    /// <summary>How much of a text is shown in each frame. Spaces and line feeds take none.</summary>
    static IEnumerable<int> Steps(string text) =>
        Enumerable.Range(1, text.Length).Where(length => text[length - 1] is not (' ' or '\n') && !char.IsHighSurrogate(text[length - 1]));
}
