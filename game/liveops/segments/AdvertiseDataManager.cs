using System.Text.Json.Serialization;

namespace Wemble.LiveOps;

/// <summary>A film that earned its reward. SAVE: the names.</summary>
public sealed class AdvertiseData : IDated
{
    [JsonConverter(typeof(MomentConverter))] public DateTimeOffset Date;
    public VideoAdType AdType;

    DateTimeOffset IDated.When { get => Date; set => Date = value; }
}

/// <summary>The films that the player has watched to their end, some hundred days of them.</summary>
public static class AdvertiseDataManager
{
    sealed class Films() : History<AdvertiseData>("advertise_list", most: 1000)
    {
        public override List<AdvertiseData> Read() => base.Read() is [var first, ..] all && first.Date != DateTimeOffset.MinValue ? all : [];
    }

    static Films History => Run.Current.Get<Films>();

    public static List<AdvertiseData> GetAdvertiseList() => History.Read();
    public static void RecordAdvertise(AdvertiseData film) => History.Record(film);
    public static void ClearAdvertiseList() => History.Clear();
    public static List<AdvertiseData> FilterByTime(List<AdvertiseData> list, TimeSpan timeBound) => Films.Within(list, timeBound);

    /// <summary>One watched just now.</summary>
    public static void RecordAdvertise(VideoAdType type) => RecordAdvertise(new AdvertiseData { Date = Run.Current.Clock.Now, AdType = type });
}
