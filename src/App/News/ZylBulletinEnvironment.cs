namespace Wheelhouse.News;

/// <summary>The readers whose notices are asked for: from those being written to those that everyone gets.</summary>
public enum ZylBulletinEnvironment { DEV, TEST, STAG, PRE_PROD, PROD }
