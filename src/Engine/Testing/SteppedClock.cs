namespace Engine;

/// <summary>A time of day that only moves when it is told to, in the zone UTC.</summary>
public sealed class SteppedClock(DateTimeOffset now) : TimeProvider
{
    DateTimeOffset now = now;

    /// <summary>Begins at noon of a spring day.</summary>
    public SteppedClock() : this(new(2026, 5, 16, 12, 0, 0, TimeSpan.Zero)) { }

    public override DateTimeOffset GetUtcNow() => now;
    public override long GetTimestamp() => now.Ticks;
    public override long TimestampFrequency => TimeSpan.TicksPerSecond;
    public override TimeZoneInfo LocalTimeZone => TimeZoneInfo.Utc;

    public void Advance(TimeSpan time) => now += time;
}
