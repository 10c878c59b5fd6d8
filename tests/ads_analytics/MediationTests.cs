/*
 * Exercises the advert mediation with two simulated networks, ADIVERY and TAPSELL, and measures
 * waits on the run's own clock. A test sets how the networks behave through Switches, hands
 * weights, health and timeouts to the service with Start, and then requests or shows a video
 * through Await. Order renders the service's current ranking with the health of its networks, so
 * one string shows both who is asked first and who has lost health. The last tests bypass the
 * service and check adapters and small lookups directly.
 */
using Wemble.AdsAnalytics;
using static Wemble.AdsAnalytics.AdvertiseServices;

namespace Wemble.Tests.AdsAnalytics;

public sealed class MediationTests : InsideRun
{
    public MediationTests()
    {
        Game.Prepare(Run);
    }

    AdService Service => Run.Get<AdService>();
    string Order => string.Join(' ', Service.ActiveMediations.Select(network => $"{network.ServiceName}:{network.Hp}"));

    StandInSwitches Switches(AdvertiseServices network) => Run.Get<StandInAds>().SwitchesOf(network);

    /// <summary>
    /// Both networks get the same health and a timeout of 4 seconds, on which the expected
    /// durations below are built.
    /// </summary>
    void Start(int health = 3, int weightOfA = 3, int weightOfB = 2) => Service.Initialize(new()
    {
        Configs = [new() { MediationType = ADIVERY, Weight = weightOfA, Hp = health, Timeout = 4 },
            new() { MediationType = TAPSELL, Weight = weightOfB, Hp = health, Timeout = 4 }],
    });

    (bool Result, double Seconds) Await(Task<bool> task)
    {
        // Rounding the difference to one decimal hides the size of the clock's steps, so that
        // callers can compare with whole seconds such as 8.
        double began = Run.Clock.Real;
        Assert.True(Run.PlayUntil(() => task.IsCompleted));
        return (task.GetAwaiter().GetResult(), Math.Round(Run.Clock.Real - began, 1));
    }

    (bool Result, double Seconds) Request() => Await(Service.Request(VideoAdType.Heart, null));

    [Fact]
    public void NetworkThatDeliversIsAskedFirstNextTime()
    {
        Switches(ADIVERY).FillRate = 0;
        Start();
        var (isDelivered, seconds) = Request();
        // The failed network has lost one health, from 3 to 2, and moved behind the one that
        // delivered.
        Assert.Equal((true, "TAPSELL:3 ADIVERY:2"), (isDelivered, Order));
        Assert.InRange(seconds, 4.6, 4.8);
    }

    [Fact]
    public void AnErrorOfTheSecondNetworkEndsItsAttemptAtOnce()
    {
        (Switches(ADIVERY).NeverAnswers, Switches(TAPSELL).FillRate) = (true, 0);
        Start();
        // The silent first network uses up its 4 seconds. If the second one's error were ignored,
        // its timeout would be added and the total would be 8.
        Assert.InRange(Request().Seconds, 4.6, 4.8);
    }

    [Theory]
    [InlineData(1, 1, "ADIVERY:1 TAPSELL:1")]
    [InlineData(3, 2, "ADIVERY:1 TAPSELL:1")]
    [InlineData(3, 3, "ADIVERY:3 TAPSELL:3")]
    public void AllNetworksReturnWhenTheLastOneHasFailedTooOften(int health, int requests, string order)
    {
        Switches(ADIVERY).NeverAnswers = Switches(TAPSELL).NeverAnswers = true;
        Start(health);
        // Two silent networks cost two timeouts of 4 seconds, and one health each. From 3, two
        // requests leave both at 1; the third brings them to 0, which restores both to 3.
        for (int i = 0; i < requests; i++) Assert.Equal((false, 8), Request());
        Assert.Equal(order, Order);
    }

    [Fact]
    public void NetworksAreOrderedByWeightAndThoseWithoutWeightAreLeftOut()
    {
        Start(weightOfA: 1, weightOfB: 3);
        var draw = Run.Get<MediationOrderCalculator>();
        int leads = Enumerable.Range(0, 10_000)
            .Count(_ => draw.RecalculateMediationOrder(Service.ActiveMediations)[0].ServiceName == TAPSELL);
        // A weight of 3 against 1 should lead in three quarters of the draws, about 7500. The
        // margin of 200 is over four standard deviations, so chance hardly ever fails this.
        Assert.InRange(leads, 7300, 7700);

        var weightless = new AdMediationData(new() { MediationType = CHARTBOOST }, Service.ActiveMediation!.Mediation);
        Assert.DoesNotContain(weightless, draw.RecalculateMediationOrder([weightless, .. Service.ActiveMediations]));
    }

    [Fact]
    public void VideoThatNeverOpensFailsAfterTenSecondsAndBlocksNoOther()
    {
        Start();
        // This request is made while the network still answers, so the failure below comes from
        // opening the video and not from loading it.
        Request();
        Switches(ADIVERY).NeverAnswers = true;
        var errors = new List<AdErrorType>();
        Assert.Equal((false, 10), Await(Service.Show(VideoAdType.Heart, null, null, null, errors.Add)));
        Assert.Equal([AdErrorType.Unknown], errors);
        Assert.False(Service.IsOpening);
    }

    /// <summary>
    /// The first text names two problems, and the invalid request wins. A text that matches
    /// nothing, such as an empty one, becomes Undefined.
    /// </summary>
    [Theory]
    [InlineData("Invalid request, no fill", AdErrorType.InvalidRequest)]
    [InlineData("Network timeout", AdErrorType.Offline)]
    [InlineData("Precache failed", AdErrorType.UnableToPrecache)]
    [InlineData("", AdErrorType.Undefined)]
    public void ErrorTextIsMatchedToTheFirstKindThatFits(string text, AdErrorType kind) => Assert.Equal(kind, AdErrors.GetErrorType(text));

    [Theory]
    [InlineData(ADIVERY, "open reward")]
    [InlineData(TAPSELL, "open reward")]
    [InlineData(APPODEAL, "open reward")]
    [InlineData(CHARTBOOST, "reward")]
    public void AdapterWithoutMediationGivesTheRewardOnceAndReportsNoClosing(AdvertiseServices network, string heard)
    {
        Run.Get<StandInAds>().EndAtOnce();
        Run.Get<Device>().IsOnline = true;
        var (adapter, calls) = (Run.Get<AdSdks>().WithoutMediation(network), new List<string>());
        adapter.Initialize();
        Run.Play(1);
        adapter.RequestVideoAd(VideoAdType.Tv, null);
        // Callbacks are recorded in the order of their calls, so a second reward, a closing or an
        // error would lengthen the joined text and fail the comparison.
        adapter.ShowRewardVideoAd(VideoAdType.Tv,
            new(() => calls.Add("open"), () => calls.Add("reward"), () => calls.Add("close"), _ => calls.Add("error")));
        Run.Play(1);
        Assert.Equal(heard, string.Join(' ', calls));
    }

    [Fact]
    public void AppodealLogsAnErrorBeforeItsStartAndUnknownIdsCountAsHeartVideos()
    {
        // Initialize hasn't been called on this adapter, so the request may only write to the log;
        // an answer would fail the test.
        Run.Get<AdSdks>().WithoutMediation(APPODEAL).RequestVideoAd(VideoAdType.Tv, () => Assert.Fail("It has answered."));
        Run.Play(1);
        Assert.Contains("Please First Initialized Appodeal!", Run.Log);
        Assert.Equal(VideoAdType.Heart, AdAccount.At(ADIVERY).TypeOf("nobody's"));
    }
}
