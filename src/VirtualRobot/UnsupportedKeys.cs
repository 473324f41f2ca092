using Wheelhouse.Bridge;

namespace Wheelhouse.Virtual;

/// <summary>Keys that the application sends and no module acts on yet. They are confirmed without an error in the log.</summary>
static class UnsupportedKeys
{
    public static ZylKeys[] All => [];
}
