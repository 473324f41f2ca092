using Wheelhouse.Connection;

namespace Wheelhouse.Workbench;

/// <summary>Measures the connection page. Its frames are measured as the pages ConnectionFiftyNetworks and ConnectionCode.</summary>
sealed class ConnectionBench : IBenchCaseList
{
    public IEnumerable<BenchCase> Cases => [new("pairing-code", "drawing the longest pairing code", _ => Code())];

    static Figure[] Code()
    {
        string text = Convert.ToBase64String([.. Enumerable.Range(0, 112).Select(i => (byte)(i * 37))]);
        return [new("pairing code: from text to picture, ms", Measure.MedianMs(21, () => PairingPicture.Encode(text)), 10)];
    }
}
