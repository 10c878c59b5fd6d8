using System.Text.Json;
using Wemble.AdsAnalytics;
using Wemble.Gifts;
using Wemble.Offers;

namespace Wemble.Stage;

static class AdvertActs
{
    /// <summary>
    /// Changes how the stand-ins of the advert networks behave: <c>--ads '{"ADIVERY":{"FillRate":0}}'</c> leaves that network without
    /// adverts.
    /// </summary>
    public static void SetStandInSwitches(Run run, Options options)
    {
        var switches = JsonSerializer.Deserialize<Dictionary<AdvertiseServices, StandInSwitches>>(options.Text("ads", "{}"), Assets.Json)!;
        run.Get<StandInAds>().ReplaceSwitches(switches);
    }

    /// <summary>Starts the advert networks. With <c>--videos</c>, each video is over as soon as it is asked for.</summary>
    public static void StartNetworks(Run run, Options options)
    {
        SetStandInSwitches(run, options);
        if (options.Has("videos")) run.Get<StandInAds>().EndAtOnce();  // this starts the networks too
        else AdHandler.Initialize();
    }

    /// <summary>Shows a rewarded video. <c>--film tea</c> chooses which one.</summary>
    [Act("advert-film", OpensDialog = false)]
    static void Film(Run run, Options options)
    {
        Acts.OpenMap(run);
        if (options.Has("film")) run.Get<FilmPlayer>().Choose(options.Text("film", ""));
        AdvertiseFlowHelper.RequestAndShowAdv(new(VideoAdType.Tv));
    }

    /// <summary>
    /// Shows the two map icons for rewarded videos, the television and the cinema, after the player has watched <c>--count</c> videos at
    /// each.
    /// </summary>
    [Act("advert-icons", OpensDialog = false)]
    static void OpenMapAfterVideos(Run run, Options options)
    {
        MainContainer.MetaInventory.LastLevel = 30;
        for (int watched = 0; watched < options.Int("count", 0); watched++)
        {
            new TvAdvController().UpdateAdState();  // counts a video of the television
            run.Get<RewardVideoLogic>().SeeVideoFinished();  // counts one of the cinema
        }
        Acts.OpenMap(run);
    }

    /// <summary>
    /// Shows the cinema's dialog after <c>--count</c> videos. With <c>--waiting</c>, the last one has just ended, so the player must wait
    /// for the next.
    /// </summary>
    [Act("tickets", Samples = ["", "--count 2 --waiting"])]
    static void Tickets(Run run, Options options)
    {
        OpenMapAfterVideos(run, options);
        if (!options.Has("waiting")) run.Clock.Shift(TimeSpan.FromHours(4));  // longer than the waiting time between two videos
        MainContainer.PopupManager.ShowDialog<RewardVideoPopup>(RewardVideoPopup.Path);
    }

    /// <summary>Shows the map with the icons of both sponsored offers. They can be tapped as "sponsor" and "task".</summary>
    [Act("sponsors", OpensDialog = false)]
    static void Sponsors(Run run, Options options)
    {
        run.PlayUntil(() => Online.JwtUtility.IsConnected);  // the offers come from the server
        MainContainer.MetaInventory.LastLevel = 20;
        OpenMapAfterVideos(run, options);
        bool AreBothOffersOpen() => run.Get<TavrinNativeAdContainer>().IsOpen && run.Get<InboxNativeAdvContainer>().IsOpen;
        run.PlayUntil(AreBothOffersOpen, atMost: 20);
    }

    [Act("sponsor")]
    static void Sponsor(Run run, Options options)
    {
        Sponsors(run, options);
        MainContainer.PopupManager.RemoveAllDialogs();
        MainContainer.PopupManager.ShowDialog<TavrinNativeAdPopup>(TavrinNativeAdPopup.Path);
    }
}
