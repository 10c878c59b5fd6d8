using Wemble.LiveOps;
using Wemble.LocalServices;
using Wemble.Stage;
using Wemble.Tests.Meta;
using Wemble.Ui;

namespace Wemble.Tests.Passes;

/// <summary>A game with its server. A test can start it again on any day of the week, with the same saved data.</summary>
sealed class PassWeek : IDisposable
{
    readonly TempFolder folder = new();
    MapScene? map;

    public Run Run => map!.Run;
    public Hand Hand => map!.Hand;
    public Till Till { get; private set; } = null!;
    public static BasePopup? Top => MainContainer.PopupManager.Top;

    /// <param name="day">0 is a Saturday.</param>
    public void Start(int day, int level, double hour = 12, Action<World>? before = null)
    {
        map?.Dispose();
        map = new(data: folder, before: () =>
        {
            var run = Run.Current;
            run.Clock.Shift(TimeSpan.FromDays(day) + TimeSpan.FromHours(hour) - run.Clock.Now.TimeOfDay);
            MainContainer.MetaInventory.LastLevel = level;
            var world = run.WithServer();
            before?.Invoke(world);
        });
        Till = Till.Open();
    }

    /// <summary>Makes the server fail when the game asks for its events.</summary>
    public static void Trouble(World world, string trouble)
    {
        if (trouble is "empty" or "no key") Run.Current.Set<EventFeed>(new SpoiledFeed(isEmpty: trouble == "empty"));
        else world.Faults.Add(new("event") { IsUnreachable = trouble == "down", Status = trouble == "500" ? 500 : null,
            IsCutInHalf = trouble == "half" });
    }

    sealed class SpoiledFeed(bool isEmpty) : EventFeed
    {
        public override async Task<EventAnswer> Ask(string eventName)
        {
            var answer = await base.Ask(eventName);
            if (eventName is not ("MiniSeasonPass" or "ProgressiveOffer")) return answer;
            answer.ActiveEntry?.EventDefinition.LiveOpsConfigs[0].PayLoad.Clear();
            return isEmpty ? new([]) : answer;
        }
    }

    public void Until(string what, Func<bool> isSo) => map!.Until(what, isSo);

    /// <summary>Waits until this dialog is open, and closes greetings of other features that come before it.</summary>
    public T WaitFor<T>() where T : BasePopup
    {
        Until($"{typeof(T).Name} is open", () =>
        {
            if (Top is { } other
                && other.GetType().Namespace is "Wemble.Gifts" or "Wemble.Tournaments"
                or "Wemble.Events" or "Wemble.Offers" or "Wemble.Clan") MainContainer.PopupManager.RemoveDialog(other);
            return Top is T;
        });
        Run.Play(.8);
        return (T)Top!;
    }

    public void Tap(string name)
    {
        Assert.True(Run.PlayUntil(() => Hand.TryTap(name)), $"'{name}' can't be tapped; on top is {Top?.GetType().Name}.");
        Run.Play(.6);
    }

    /// <summary>Closes the thanks for a purchase, if they are shown, and unpacks the gift.</summary>
    public void TakeGift()
    {
        Until("a gift is there", () => Top is GiftUnpackerPopup or PurchaseFeedback);
        Run.Play(.5);
        (Top as PurchaseFeedback)?.CloseSelf();
        Until("the gift is open", () => Top is GiftUnpackerPopup);
        for (int i = 0; i < 60 && Top is GiftUnpackerPopup; i++)
        {
            Hand.TryTap("go on");
            Run.Play(.4);
        }
    }

    public void Dispose()
    {
        map?.Dispose();
        folder.Dispose();
    }
}
