/*
 * Checks a ring buffer of four places when reads and writes run past each other. Each theory row
 * is a small script whose steps share one buffer, so their order decides the result; the other
 * test does the same with single elements and Peek.
 */
using Wheelhouse.Frame;

namespace App.Tests.Frame;

public class BasicBufferTests
{
    /// <summary>Letters are written, a digit reads that many; "." is a place that was never written.</summary>
    [Theory]
    [InlineData("abcd 4", "abcd", 0)]
    [InlineData("abc 1 de 2", "a bc", 2)]
    [InlineData("abcde", "", 4)]
    [InlineData("abcde 4", "cdeb", 0)]
    [InlineData("abcdef 4", "defc", 0)]
    [InlineData("1 i 2", ". .i", 0)]
    public void Reader_and_writer_may_overtake_each_other(string steps, string expected, int available)
    {
        var buffer = new BasicBuffer<char>(4);
        List<string> read = [];
        foreach (string step in steps.Split(' '))
        {
            if (char.IsDigit(step[0]))
            {
                char[] items = new char[step[0] - '0'];
                buffer.Read(items);
                // A place never written comes back as the zero character, shown here as a dot.
                read.Add(new string(items).Replace('\0', '.'));
            }
            else
            {
                buffer.Write(step);
            }
        }
        Assert.Equal(expected, string.Join(' ', read));
        Assert.Equal(available, buffer.Available);
    }

    [Fact]
    public void Single_elements_follow_the_same_rules_and_peeking_takes_nothing()
    {
        var buffer = new BasicBuffer<char>(4);
        // The fifth letter overruns the reader, which then starts at c; b comes last, after e.
        foreach (char letter in "abcde") buffer.Write(letter);
        Assert.Equal('c', buffer.Read());
        char[][] read = [buffer.Peek(10), buffer.Peek(2), buffer.Read(3), buffer.Peek(1)];
        Assert.Equal(["deb", "de", "deb", ""], read.Select(letters => new string(letters)));
    }
}
