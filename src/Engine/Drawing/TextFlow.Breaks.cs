namespace Engine;

/// <summary>Where the lines of a paragraph end.</summary>
sealed partial class TextFlow
{
    /// <summary>Fewer characters than this look lost on a last line.</summary>
    const int ShortestLastLine = 5;

    /// <summary>Breaks between phrases, unless that takes a line more than filling each line does.</summary>
    /// <param name="indent">Where all lines but the first begin.</param>
    void Wrap(int first, int end, float width, float indent)
    {
        int filled = CountLines(first, end, width, indent, byPhrase: false);
        bool byPhrase = filled > 1 && CountLines(first, end, width, indent, byPhrase: true) == filled;
        KeepsPhrases &= byPhrase || filled == 1;
        for (int line = 0; line < filled; line++)
        {
            float start = line == 0 ? 0 : indent;
            int next = LineEnd(first, end, width - start, byPhrase);
            End(first, next, start);
            first = next;
        }
    }

    int CountLines(int first, int end, float width, float indent, bool byPhrase)
    {
        int count = 1;
        for (first = LineEnd(first, end, width, byPhrase); first < end; count++) first = LineEnd(first, end, width - indent, byPhrase);
        return count;
    }

    /// <summary>The width of the spaces before the first word.</summary>
    float Indent(int first, int end)
    {
        int word = first;
        while (word < end && marks[word].Character == ' ') word++;
        return word < end ? marks[word].X - marks[first].X : 0;
    }

    /// <summary>The first mark that is left for the next line.</summary>
    int LineEnd(int first, int end, float width, bool byPhrase)
    {
        int over = Math.Min(first + 1, end);
        // A space may hang over the edge.
        while (over < end && (marks[over].Character == ' ' || Reach(over) <= width + 0.01f)) over++;
        if (over == end) return end;
        int last = byPhrase ? Math.Min(over, end - ShortestLastLine) : over;
        // A phrase that ends early would leave the line half empty.
        for (int next = last; byPhrase && next > first && Reach(next - 1) > width / 2; next--)
            if (MayBreakAfter(next - 1) && EndsPhrase(next - 1)) return next;
        for (int next = last; next > first; next--)
            if (MayBreakAfter(next - 1)) return next;
        return byPhrase ? LineEnd(first, end, width, byPhrase: false) : over;

        float Reach(int i) => marks[i].X + marks[i].Advance - marks[first].X;
    }

    /// <summary>Lines break after spaces and hyphens, and between Chinese or Japanese characters unless punctuation forbids it.</summary>
    bool MayBreakAfter(int i)
    {
        int character = marks[i].Character;
        if (character is ' ' or '-' or '\u200B') return true;
        int next = i + 1 < marks.Count ? marks[i + 1].Character : ' ';
        return (IsIdeograph(character) || IsIdeograph(next)) && !Opens(character) && !Closes(next) && next is not (' ' or '\u00A0');
    }

    /// <summary>
    /// A phrase ends at a space or punctuation. Japanese has no spaces, but hiragana close its phrases, and other scripts open them.
    /// </summary>
    bool EndsPhrase(int i)
    {
        int character = marks[i].Character, next = marks[i + 1].Character;
        if (" \u200B、。，：；？！を".Contains((char)character)) return true;
        // The honorific prefixes belong to what follows, and ください is a word of its own.
        return IsHiragana(character) && character is not ('お' or 'ご')
            && (!IsHiragana(next) || next == 'く' && marks[i + 2].Character == 'だ');
    }

    static bool IsHiragana(int c) => c is >= 0x3041 and <= 0x309F;
    static bool IsIdeograph(int c) => c is >= 0x2E80 and < 0xAC00 or >= 0xF900 and <= 0xFAFF or >= 0xFF00 and <= 0xFFEF or >= 0x20000;
    static bool Opens(int c) => "（「『【《〈“‘([".Contains((char)c);
    static bool Closes(int c) => "、。，．・：；？！）」』】》〉”’ー々ぁぃぅぇぉっゃゅょゎァィゥェォッャュョヮ,.:;?!)]%".Contains((char)c);
}
