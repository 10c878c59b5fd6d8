using Wemble.AdsAnalytics;
using Wemble.Tests.Meta;

namespace Wemble.Tests.AdsAnalytics;

public sealed class AdLibraryTests
{
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    public void EachWatchedVideoGivesItsRewardOnceAndTheNextCanBeRequested(int seed)
    {
        using var map = new MapScene(() => MapScene.Inventory.LastLevel = 15);
        var run = map.Run;
        var library = new FickleLibrary(run, seed);
        var chance = new Random(seed);
        run.Get<AdSdks>().Adivery = library;
        run.Get<AdSdks>().Tapsell = library;
        AdHandler.Initialize();
        int rewards = 0;
        for (int film = 0; film < 60; film++)
        {
            int calls = library.Calls;
            AdvertiseFlowHelper.RequestAndShowAdv(new((VideoAdType)chance.Next(2), () => rewards++));
            Assert.True(library.Calls > calls, $"Film {film} of seed {seed} can't be requested.");
            PlayUntil(() => !library.IsRunning && !AdHandler.IsOpeningAd && !AdvertiseFlowHelper.IsPlayerWaiting);
            MapScene.Popups.RemoveAllDialogs();
            for (int i = chance.Next(50); i > 0; i--) run.Step(.1);
        }
        for (int i = 0; i < 1000; i++) run.Step(.1);
        Assert.InRange(library.Watched, 10, 60);
        Assert.Equal(library.Watched, rewards);

        void PlayUntil(Func<bool> done)
        {
            for (int i = 0; !done(); i++)
            {
                Assert.True(i < 600, $"With seed {seed}, the player waits for longer than a minute.");
                run.Step(.1);
            }
        }
    }

    [Fact]
    public void IfALibraryThrowsTheNextNetworkIsAsked()
    {
        using var run = new Run(new());
        using var here = run.Enter();
        Game.Prepare(run);
        run.Get<AdSdks>().Adivery = new ManualAdLibrary { Throws = true };
        AdHandler.Initialize();
        var request = run.Get<AdService>().Request(VideoAdType.Heart, null);
        run.PlayUntil(() => request.IsCompleted);
        Assert.Equal((true, AdvertiseServices.TAPSELL), (request.GetAwaiter().GetResult(), AdHandler.ServiceName));
    }

    public static TheoryData<string> Calls =>
        [.. new[] { typeof(IAdiverySdk), typeof(ITapsellSdk) }.SelectMany(library => library.GetMethods())
        .Select(call => call.Name).Distinct()];

    [Theory, MemberData(nameof(Calls))]
    public void GameGoesOnWhicheverCallOfALibraryThrows(string call)
    {
        using var run = new Run(new());
        using var here = run.Enter();
        Game.Prepare(run);
        var sdks = run.Get<AdSdks>();
        sdks.Adivery = ThrowingLibrary<IAdiverySdk>.At(call, sdks.Adivery);
        sdks.Tapsell = ThrowingLibrary<ITapsellSdk>.At(call, sdks.Tapsell);
        AdHandler.Initialize();
        var service = run.Get<AdService>();
        for (int film = 0; film < 4; film++)
        {
            AdHandler.IsVideoCached(VideoAdType.Heart);
            Finish(service.Request(VideoAdType.Heart, null));
            Finish(service.Show(VideoAdType.Heart, null, null, null, null));
            Assert.False(service.IsOpening);
        }

        void Finish(Task<bool> task)
        {
            Assert.True(run.PlayUntil(() => task.IsCompleted, 120));
            task.GetAwaiter().GetResult();
        }
    }

    /// <summary>Throws when one of its methods is called, and passes the other calls on to a library.</summary>
    class ThrowingLibrary<T> : System.Reflection.DispatchProxy where T : class
    {
        string at = "";
        T library = null!;

        public static T At(string call, T library)
        {
            var proxy = Create<T, ThrowingLibrary<T>>();
            ((ThrowingLibrary<T>)(object)proxy).at = call;
            ((ThrowingLibrary<T>)(object)proxy).library = library;
            return proxy;
        }

        protected override object? Invoke(System.Reflection.MethodInfo? call, object?[]? values) =>
            call!.Name == at ? throw new InvalidOperationException("Not today.") : call.Invoke(library, values);
    }
}
