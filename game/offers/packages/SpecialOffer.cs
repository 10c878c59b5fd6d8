using Wemble.Shop;
using Wemble.Ui;

namespace Wemble.Offers;

/// <summary>A package that is on offer for some hours. The <see cref="SOController"/> takes it through its steps at each entry of the map.</summary>
/// <param name="seller">The kind of its orders. SAVE: it is stored with them.</param>
/// <param name="folder">Of its models.</param>
public abstract class SpecialOffer(string seller, string folder)
{
    public string Seller => seller;

    /// <summary>What its icon stands for; null: it has none.</summary>
    public Deal? OnMap { get; internal set; }

    public abstract string PopupPath { get; }

    /// <summary>Null: there is none for this player.</summary>
    public abstract SOModel? GetModel();

    /// <summary>Shows the icon of an offer that runs, or ends it when its time is over.</summary>
    public abstract void Init();

    /// <summary>Whether it may start now. Asking uses up the session and moves counters: once an entry, and never from a view.</summary>
    public abstract bool Check();

    /// <summary>It doesn't run, and its time is over.</summary>
    public virtual bool Rest() => GetModel() is not { } model || (!StateOf(model).Active.IsSet && DealOf(model).Left < TimeSpan.Zero);

    /// <summary>The deal may have ended long ago: a newer one is not touched.</summary>
    protected abstract void Bought(Deal deal);

    public SOModel[] GetAllModels() => [.. DefaultModels.Select(InForce)];

    protected SOModel[] DefaultModels => LocalizationUtil.LoadSingleConfig<SOModel[]>($"SpecialOffers/Models/{folder}", "Offers")!;

    protected static SOModel InForce(SOModel model) => SODatabase.GetSpecialOfferModel(model.id) ?? model;

    protected virtual OfferState StateOf(SOModel model) => SODatabase.SpecialOffer(model.id);

    public Deal DealOf(SOModel model) => new(model, StateOf(model).Start.Value);

    /// <returns>Null: there is nothing to offer.</returns>
    public virtual Deal? Activate()
    {
        if (GetModel() is not { } model) return null;
        StateOf(model).Activate();
        return DealOf(model);
    }

    /// <summary>Once its dialog has been seen, unless it was bought there.</summary>
    public void ShowIcon(Deal deal)
    {
        if (IsRunning(deal)) OnMap = deal;
    }

    protected bool IsRunning(Deal deal) => StateOf(deal.Model) is { Active.IsSet: true } state && state.Start.Value == deal.Start;

    /// <summary>While the clock was ahead its time seemed to be over.</summary>
    /// <returns>True: it goes on.</returns>
    protected bool TakeUp(SOModel model)
    {
        if (StateOf(model) is not { Finished.IsSet: true, Active.IsSet: false, Purchased.IsSet: false } state || DealOf(model).Left < TimeSpan.Zero) return false;
        state.Reactivate();
        return true;
    }

    /// <returns>True: its time is over.</returns>
    protected bool ShowOrExpire(SOModel model)
    {
        var deal = DealOf(model);
        if (!IsRunning(deal)) return false;
        if (deal.Left >= TimeSpan.Zero) OnMap = deal;
        else StateOf(model).Expire();
        return !IsRunning(deal);
    }

    internal void Settle(Sale sale)
    {
        var deal = StoredJson.Read<Deal>(sale.Model.Data)!;
        SpecialOfferPurchaseManager.Record(deal.Model);
        SpecialOfferPurchaseManager.PurchaseSuccess(sale, deal.Model);
        Bought(deal);
        if (OnMap != null && !IsRunning(OnMap)) OnMap = null;
    }

    /// <summary>The log says of each condition how it stands.</summary>
    protected static bool AllHold(string offer, params (string Name, bool Holds)[] conditions)
    {
        foreach (var (name, holds) in conditions) Run.Current.Note($"[{offer}]: {name}: {holds}");
        return Array.TrueForAll(conditions, condition => condition.Holds);
    }
}
