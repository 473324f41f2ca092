namespace Wheelhouse.Tools;

/// <summary>Where the stress tester is. Nothing leads out of <see cref="eUpgradFinish"/>: there is one test a run.</summary>
public enum UpgradeState { eNone = -1, eInit, eWaitDownload = 2, eDownloading, eWaitUpgrade, eUpgrading, eUpgradFinish }
