namespace Wheelhouse.Control;

/// <summary>A camera's zoom that glides to where it should be. 100 shows the whole picture.</summary>
sealed class EasedZoom
{
    /// <summary>Each frame covers a sixth of the way that is left; within 6 percent the zoom snaps to its target.</summary>
    const int Small = 6;

    public long mCurrZoom { get; private set; } = 100;
    public long mTargetZoom { get; set; } = 100;

    public void Jump(long zoom) => mCurrZoom = mTargetZoom = zoom;

    /// <summary>One frame on; false when it has arrived.</summary>
    public bool Step()
    {
        if (mCurrZoom == mTargetZoom) return false;
        mCurrZoom += (mTargetZoom - mCurrZoom) / Small;
        if (Math.Abs(mTargetZoom - mCurrZoom) < Small) mCurrZoom = mTargetZoom;
        return true;
    }
}
