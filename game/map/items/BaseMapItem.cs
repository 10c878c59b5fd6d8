using System.Numerics;
using Wemble.AdsAnalytics;
using Wemble.Shop;

namespace Wemble.Map;

/// <summary>An older item: its state, its previews and their price. The kinds say how a state is shown.</summary>
public abstract class BaseMapItem(MapItemConfig config) : Component
{
    const string PlaceInReports = "Decorations";

    Action onAnimationFinished = () => { };
    int stateToSave;

    public MapItemConfig Config => config;

    /// <summary>From the picker's opening until a look is stored or taken back.</summary>
    protected bool IsInStateChange { get; private set; }

    /// <summary>Who hears of fingers on its pieces: for the member of a group, the group's.</summary>
    internal ItemTouch? Touch { get; set; }

    public virtual Vector3 Place => MapSpace.ToWorld(MapScenery.Current.Looks[config.Looks[^1]].Place);

    public virtual void Init() => LoadLastState();

    public bool IsAlreadySaved() => MapItemPrefs.Has(config.SaveKeyName);
    public int GetCurrentState() => MapItemPrefs.IndexOf(config.SaveKeyName);
    public bool CanShowItemSelectionUi() => config.IsDynamic && IsAlreadySaved();

    /// <summary>What stands already is not bought again.</summary>
    public int PriceOf(int state) => IsAlreadySaved() && state == GetCurrentState() ? 0 : config.PriceOf(state);

    public void LoadLastState()
    {
        stateToSave = GetCurrentState();
        if (stateToSave >= 0) UpdateSelectedItem(stateToSave, playWithAnimation: false);
    }

    /// <summary>A preview: nothing is stored.</summary>
    public void ChangeState(int index)
    {
        SetState(index, save: false);
        if (!config.disableAnimation) Bounce();
    }

    public void SetState(int index, bool save)
    {
        stateToSave = index;
        UpdateSelectedItem(index, playWithAnimation: true);
        if (save) SaveState();
    }

    /// <summary>Pays for the previewed look and stores it, in one flush. Who can't pay gets the old look back, and the shop.</summary>
    public bool SaveState(bool alwaysPlayFirstTime = false)
    {
        int price = PriceOf(stateToSave);
        if (!Pay(price))
        {
            ResetState();
            AnalyticsPref.SaveLastLocation(PlaceInReports);
            ShopBundlePopup.ShowWithChecked(null, PurchasePageName.MetaSpecialIcon);
            return false;
        }
        // A plain look is stored ahead, or the item couldn't be chosen: what is paid for arrives all the same.
        if ((!IsAlreadySaved() || price > 0 || alwaysPlayFirstTime) && !config.disableAnimation) SetStateForFirstTime(stateToSave);
        OnStateChanged();
        MapItemPrefs.Save(config.SaveKeyName, stateToSave);
        GardenStamp.Renew();
        return true;
    }

    bool Pay(int price)
    {
        var inventory = MainContainer.MetaInventory;
        if (inventory.CurrentCoin < price) return false;
        if (price == 0) return true;
        AnalyticsSourceSink.Sink(Currencies.Coin, price, PlaceInReports, config.SaveKeyName);
        inventory.CurrentCoin -= price;
        return true;
    }

    public virtual void SelectingProcessStarted() => IsInStateChange = true;
    public virtual void OnStateChanged() => IsInStateChange = false;

    public virtual void ResetState()
    {
        OnStateChanged();
        LoadLastState();
    }

    public abstract void UpdateSelectedItem(int index, bool playWithAnimation);

    /// <summary>How a look arrives when it is stored for the first time.</summary>
    public virtual void SetStateForFirstTime(int index) { }

    /// <summary>A short hop of what shows.</summary>
    public virtual void Bounce() { }

    /// <summary>A finger has come down on it.</summary>
    public virtual void TouchDown()
    {
        if (CanShowItemSelectionUi()) Bounce();
    }

    public virtual void OnItemAnimationFinished(Action callback) => onAnimationFinished = callback;
    protected void AnimationFinished() => onAnimationFinished();

    protected ItemPiece Make(string key)
    {
        var piece = new ItemPiece(Object, key);
        Touch?.Listen(piece.Thing.AddTapArea());
        return piece;
    }
}
