using Wemble.Meta;
using Wemble.Offers;
using Wemble.Shop;
using Wemble.Stage;
using Wemble.Tests.Meta;

namespace Wemble.Tests.Offers;

/// <summary>
/// A game on the map, for tests of the offers. Purchases are paid at once, and the game can be closed and opened again later.
/// </summary>
sealed class OfferGame : IDisposable
{
    readonly TempFolder folder = new();

    public MapScene Map { get; private set; }
    public Till Till { get; private set; }
    public Run Run => Map.Run;

    public OfferGame(Action? before = null)
    {
        Map = new(before, folder);
        Till = Till.Open();
    }

    public void Later(double hours) => Run.Clock.Shift(TimeSpan.FromHours(hours));

    public void Restart(double hoursLater = 0)
    {
        var then = Run.Clock.Utc.AddHours(hoursLater);
        Run.Get<Prefs>().FlushNow();
        Run.Get<Prefs>().CloseWithoutSaving();
        Map.Dispose();
        Map = new(() => Run.Current.Clock.Shift(then - Run.Current.Clock.Utc), folder);
        Till = Till.Open();
    }

    /// <summary>Checks the offers as if the map had just opened. This is faster than opening the map again.</summary>
    public static void Enter() => MetaContainer.SpecialOfferController!.CheckOffers();

    /// <summary>Waits until this dialog is open.</summary>
    public T WaitFor<T>() where T : Wemble.Ui.BasePopup
    {
        Map.Until($"{typeof(T).Name} is open", () => MapScene.Popups.Top is T);
        Run.Play(.6);
        return (T)MapScene.Popups.Top!;
    }

    public void Tap(string name)
    {
        Map.Hand.Tap(name);
        Rest();
    }

    public bool HasIcon(string name)
    {
        Run.Play(.6);
        return MetaContainer.MetaHudPanel!.Object.FindAllBelow<MapIcon>().Any(icon => icon.Object.Name == name && icon.Object.Active);
    }

    public void Buy(SpecialOffer offer, Deal deal)
    {
        SpecialOfferPurchaseManager.Buy(offer, deal);
        Rest();
    }

    /// <summary>Waits until the purchase is over. It takes real time, because the order is written to the disk.</summary>
    void Rest()
    {
        Run.Play(.1);
        Map.Until("no purchase runs", () => !MainContainer.PurchaseHandler!.IsBusy);
        Run.Play(.6);
    }

    /// <summary>Resumes the purchases whose answer from the store was lost or late.</summary>
    public void FinishOpenOrders()
    {
        MainContainer.PurchaseHandler!.ResumeOpenOrders();
        Map.Until("no order is open", () => Run.Get<OrderJournal>().OpenOrders.Count == 0);
    }

    public void Dispose()
    {
        Map.Dispose();
        folder.Dispose();
    }
}
