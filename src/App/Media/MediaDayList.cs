namespace Wheelhouse.Media;

/// <summary>The entries of one calendar day, newest first.</summary>
public sealed record MediaDayList(DateTime dayTime, List<MediaEntity> mediaList);
