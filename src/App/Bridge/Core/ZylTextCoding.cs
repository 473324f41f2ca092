using System.Text;

namespace Wheelhouse.Bridge;

/// <summary>Texts as the device library has them: UTF-8 up to a NUL.</summary>
static class ZylTextCoding
{
    public static string Text(this ReadOnlySpan<byte> data)
    {
        int end = data.IndexOf((byte)0);
        return Encoding.UTF8.GetString(end < 0 ? data : data[..end]);
    }
}
