using System.Text.Json;
using Wemble.AdsAnalytics;
using Wemble.Gifts;
using Wemble.Offers;

namespace Wemble.Stage;

static class AdvertActs
{
    /// <summary><c>--ads '{"ADIVERY":{"FillRate":0}}'</c> sets the switches of a network's stand-in anew.</summary>
    public static void SetSwitches(Run run, Options options) =>
        run.Get<StandInAds>().Switch(JsonSerializer.Deserialize<Dictionary<AdvertiseServices, StandInSwitches>>(options.Text("ads", "{}"), Assets.Json)!);

    public static void StartNetworks(Run run, Options options)
    {
        SetSwitches(run, options);
        if (options.Has("videos")) run.Get<StandInAds>().EndAtOnce();
        else AdHandler.Initialize();
    }

    /// <summary>From the tap on; <c>--film tea</c>.</summary>
    [Act("advert-film", OpensDialog = false)]
    static void Film(Run run, Options options)
    {
        Acts.OpenMap(run);
        if (options.Has("film")) run.Get<FilmPlayer>().Choose(options.Text("film", ""));
        AdvertiseFlowHelper.RequestAndShowAdv(new(VideoAdType.Tv));
    }

    /// <summary>The set and the cinema after <c>--count</c> films each.</summary>
    [Act("advert-icons", OpensDialog = false)]
    static void Icons(Run run, Options options)
    {
        MainContainer.MetaInventory.LastLevel = 30;
        for (int film = 0; film < options.Int("count", 0); film++)
        {
            new TvAdvController().UpdateAdState();
            run.Get<RewardVideoLogic>().SeeVideoFinished();
        }
        Acts.OpenMap(run);
    }

    /// <summary>With <c>--count</c> tickets; <c>--waiting</c> right after the last.</summary>
    [Act("tickets")]
    static void Tickets(Run run, Options options)
    {
        Icons(run, options);
        if (!options.Has("waiting")) run.Clock.Shift(TimeSpan.FromHours(4));
        MainContainer.PopupManager.ShowDialog<RewardVideoPopup>(RewardVideoPopup.Path);
    }

    /// <summary>Both offers have come: tap "sponsor" or "task".</summary>
    [Act("sponsors", OpensDialog = false)]
    static void Sponsors(Run run, Options options)
    {
        run.PlayUntil(() => Online.JwtUtility.IsConnected);
        MainContainer.MetaInventory.LastLevel = 20;
        Icons(run, options);
        run.PlayUntil(() => run.Get<TavrinNativeAdContainer>().IsOpen && run.Get<InboxNativeAdvContainer>().IsOpen, atMost: 20);
    }

    [Act("sponsor")]
    static void Sponsor(Run run, Options options)
    {
        Sponsors(run, options);
        MainContainer.PopupManager.RemoveAllDialogs();
        MainContainer.PopupManager.ShowDialog<TavrinNativeAdPopup>(TavrinNativeAdPopup.Path);
    }
}
