/*
 * Downloads from loopback servers and from addresses that can't answer, and checks that exactly
 * one of the two callbacks is called, once.
 */
using App.Tests.Accounts;
using App.Tests.Connection;
using Wheelhouse.Lab.Store;

namespace App.Tests.Lab;

/// <summary>These requests cross real sockets.</summary>
public sealed class ProgramDownloadTests : LinkedTest
{
    /// <summary>
    /// The status doesn't matter: the body of a 404 is handed on like a program. The redirect isn't
    /// followed, or its outcome would be "program". The file address fails although the file
    /// exists, so local files can't be read this way.
    /// </summary>
    [Fact]
    public void Any_reply_is_handed_on_once_and_an_address_that_gives_none_fails()
    {
        using var found = new LoopbackServer("program");
        using var missing = new LoopbackServer("error page", "404 Not Found");
        using var moved = new LoopbackServer("moved", $"302 Found\r\nLocation: {found.Address}/");
        File.WriteAllText(PathOf("private.dsp"), "private");
        (string Address, string Outcome)[] cases =
        [
            (found.Address, "program"),
            (missing.Address, "error page"),
            (moved.Address, "moved"),
            ("http://127.0.0.1:1/nobody.dsp", "failed 0"),
            ($"file://{PathOf("private.dsp")}", "failed 0"),
            ("no address", "failed 0"),
        ];
        foreach (var (address, outcome) in cases)
        {
            List<string> outcomes = [];
            DspDownloadHandler.DownloadDsp(address, outcomes.Add, status => outcomes.Add($"failed {status}"));
            Headless.Run(3);
            Assert.Equal([outcome], outcomes);
        }
    }
}
