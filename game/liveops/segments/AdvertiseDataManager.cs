using System.Text.Json.Serialization;

namespace Wemble.LiveOps;

/// <summary>A rewarded video that the player has watched to its end. SAVE: don't rename the members.</summary>
public sealed class AdvertiseData : IDated
{
    [JsonConverter(typeof(MomentConverter))] public DateTimeOffset Date;
    public VideoAdType AdType;

    DateTimeOffset IDated.When { get => Date; set => Date = value; }
}

/// <summary>The last thousand rewarded videos that the player has watched to their end. Those for tickets aren't recorded.</summary>
public static class AdvertiseDataManager
{
    sealed class WatchedVideos() : History<AdvertiseData>("advertise_list", maxEntries: 1000)
    {
        public override List<AdvertiseData> Read()
        {
            var videos = base.Read();
            // A blank first entry means that the player hasn't watched any video yet.
            bool isFirstBlank = videos.Count > 0 && videos[0].Date == DateTimeOffset.MinValue;
            return isFirstBlank ? [] : videos;
        }
    }

    static WatchedVideos History => Run.Current.Get<WatchedVideos>();

    public static List<AdvertiseData> GetAdvertiseList() => History.Read();
    public static void ClearAdvertiseList() => History.Clear();
    public static List<AdvertiseData> FilterByTime(List<AdvertiseData> list, TimeSpan timeBound) => WatchedVideos.Within(list, timeBound);

    /// <summary>Records a video that the player has just watched.</summary>
    public static void RecordAdvertise(VideoAdType type) =>
        RecordAdvertise(new AdvertiseData { Date = Run.Current.Clock.Now, AdType = type });

    public static void RecordAdvertise(AdvertiseData video) => History.Record(video);
}
