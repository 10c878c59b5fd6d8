namespace Wemble.Foundation;

/// <summary>A length of time as people type it into a configuration. Years and months have no fixed length: they don't count.</summary>
public record struct TimeStruct(int Year, int Month, int Day, int Hour, int Minute, int Second)
{
    public readonly TimeSpan GetTimeSpan() => new(Day, Hour, Minute, Second);
    public readonly double GetEpochTime() => GetTimeSpan().TotalSeconds;
}
