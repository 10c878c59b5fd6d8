namespace Wemble.Foundation;

/// <summary>A length of time as it is written in configurations. Years and months are ignored, because they have no fixed length.</summary>
public record struct TimeStruct(int Year, int Month, int Day, int Hour, int Minute, int Second)
{
    public readonly TimeSpan GetTimeSpan() => new(Day, Hour, Minute, Second);
    public readonly double GetEpochTime() => GetTimeSpan().TotalSeconds;
}
