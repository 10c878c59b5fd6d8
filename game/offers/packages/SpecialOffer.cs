using Wemble.Shop;
using Wemble.Ui;

namespace Wemble.Offers;

/// <summary>
/// A kind of offer: the starter pack, the special package or the regular offers. Each kind has several models, which say what is sold and
/// when. The player is offered one model at a time, for some hours: this is a <see cref="Deal"/>. Whenever the map opens,
/// <see cref="SOController"/> calls <see cref="Init"/>, <see cref="Check"/> and, if the offer may start, <see cref="Activate"/>.
/// </summary>
/// <param name="seller">The seller's name in orders. SAVE: don't change it.</param>
/// <param name="folder">The content folder with its models.</param>
public abstract class SpecialOffer(string seller, string folder)
{
    public string Seller => seller;

    /// <summary>The offer whose icon is on the map. Null if there is no icon.</summary>
    public Deal? DealOnMap { get; internal set; }

    public abstract string PopupPath { get; }

    /// <returns>The model that this player is offered, now or next. Null if there is none.</returns>
    public abstract SOModel? GetModel();

    public SOModel[] GetAllModels() => [.. DefaultModels.Select(PreferServerVersion)];

    /// <summary>The models from the game's own content.</summary>
    protected SOModel[] DefaultModels => LocalizationUtil.LoadSingleConfig<SOModel[]>($"SpecialOffers/Models/{folder}", "Offers")!;

    /// <summary>The server may have sent another version of a default model.</summary>
    protected static SOModel PreferServerVersion(SOModel model) => SODatabase.GetSpecialOfferModel(model.id) ?? model;

    protected virtual OfferState StateOf(SOModel model) => SODatabase.SpecialOffer(model.id);

    public Deal DealOf(SOModel model) => new(model, StateOf(model).Start.Value);

    /// <summary>Shows the icon of an active offer, or ends the offer if its time is over.</summary>
    public abstract void Init();

    /// <summary>
    /// Whether the offer may start now. This also counts the session and changes other counters. So call it only once whenever the map
    /// opens, and never from a dialog or an icon.
    /// </summary>
    public abstract bool Check();

    /// <summary>Starts the offer.</summary>
    /// <returns>Null if there is nothing to offer.</returns>
    public virtual Deal? Activate()
    {
        var model = GetModel();
        if (model == null) return null;
        StateOf(model).Activate();
        return DealOf(model);
    }

    /// <summary>Whether the offer isn't active and its time is over.</summary>
    public virtual bool Rest()
    {
        var model = GetModel();
        if (model == null) return true;
        return !StateOf(model).Active.IsSet && DealOf(model).Left < TimeSpan.Zero;
    }

    /// <summary>Called when the offer's dialog has closed. Puts the offer's icon on the map, unless the player has bought it.</summary>
    public void ShowIcon(Deal deal)
    {
        if (IsActive(deal)) DealOnMap = deal;
    }

    /// <summary>Whether exactly this offer is active, and not another one with the same model that started earlier or later.</summary>
    protected bool IsActive(Deal deal)
    {
        var state = StateOf(deal.Model);
        return state.Active.IsSet && state.Start.Value == deal.Start;
    }

    /// <summary>Shows the icon of an active offer, or ends the offer if its time is over.</summary>
    /// <returns>True if the offer has ended now.</returns>
    protected bool ShowOrExpire(SOModel model)
    {
        var deal = DealOf(model);
        if (!IsActive(deal)) return false;
        if (deal.Left >= TimeSpan.Zero)
        {
            DealOnMap = deal;
            return false;
        }
        StateOf(model).Expire();
        return true;
    }

    /// <summary>Called when an order for this offer is paid.</summary>
    internal void Settle(Sale sale)
    {
        var deal = StoredJson.Read<Deal>(sale.Model.Data)!;
        SpecialOfferPurchaseManager.AddToPurchaseHistory(deal.Model);
        SpecialOfferPurchaseManager.PurchaseSuccess(sale, deal.Model);
        OnBought(deal);
        if (DealOnMap != null && !IsActive(DealOnMap)) DealOnMap = null;  // removes the icon
    }

    /// <summary>Stores that the deal was bought. It may have ended long ago: a newer deal that is active now must not be changed.</summary>
    protected abstract void OnBought(Deal deal);

    /// <summary>Whether all conditions are fulfilled. The result of each condition is written to the log.</summary>
    protected static bool LogAndCheckAll(string offer, params (string Name, bool IsFulfilled)[] conditions)
    {
        foreach (var (name, isFulfilled) in conditions) Run.Current.Note($"[{offer}]: {name}: {isFulfilled}");
        return Array.TrueForAll(conditions, condition => condition.IsFulfilled);
    }
}
