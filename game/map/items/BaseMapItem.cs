using System.Numerics;
using Wemble.AdsAnalytics;
using Wemble.Shop;

namespace Wemble.Map;

/// <summary>
/// An older item of the map: it isn't an element, but stores its state itself. The state says how it looks. The player can try other
/// states, and pays when they keep one. Subclasses decide how a state is shown.
/// </summary>
public abstract class BaseMapItem(MapItemConfig config) : Component
{
    const string LocationInReports = "Decorations";

    Action onAnimationFinished = () => { };

    /// <summary>The state that is shown at the moment. It is saved if the player keeps it.</summary>
    int stateToSave;

    public MapItemConfig Config => config;

    /// <summary>Handles touches on the item. The members of a group share the group's handler.</summary>
    internal ItemTouch? Touch { get; set; }

    /// <summary>The item's place in the world. It is taken from the last look, because the first may be missing.</summary>
    public virtual Vector3 Place => MapSpace.ToWorld(MapScenery.Current.Looks[config.Looks[^1]].Place);

    public virtual void Init() => LoadLastState();

    public bool IsAlreadySaved() => MapItemPrefs.Has(config.SaveKeyName);
    public int GetCurrentState() => MapItemPrefs.StateOf(config.SaveKeyName);
    public bool CanShowItemSelectionUi() => config.IsDynamic && IsAlreadySaved();

    /// <returns>0 for the state that the item already has.</returns>
    public int PriceOf(int state) => IsAlreadySaved() && state == GetCurrentState() ? 0 : config.PriceOf(state);

    public void LoadLastState()
    {
        stateToSave = GetCurrentState();
        if (stateToSave >= 0) UpdateSelectedItem(stateToSave, playWithAnimation: false);
    }

    /// <summary>Shows another state as a preview, without saving it.</summary>
    public void ChangeState(int state)
    {
        SetState(state, save: false);
        if (!config.disableAnimation) Bounce();
    }

    public void SetState(int state, bool save)
    {
        stateToSave = state;
        UpdateSelectedItem(state, playWithAnimation: true);
        if (save) SaveState();
    }

    /// <summary>
    /// Pays for the shown state and saves it. If the player has too few coins, the item gets its saved state back, and the shop opens.
    /// </summary>
    /// <param name="alwaysPlayFirstTime">Whether the state arrives with an animation even if it isn't the player's first choice.</param>
    /// <returns>False if the player couldn't pay.</returns>
    public bool SaveState(bool alwaysPlayFirstTime = false)
    {
        if (!Pay(PriceOf(stateToSave)))
        {
            ResetState();
            AnalyticsPref.SaveLastLocation(LocationInReports);
            ShopBundlePopup.ShowWithChecked(onFinished: null, PurchasePageName.MetaSpecialIcon);
            return false;
        }

        // Only the first state that the player chooses arrives with an animation. Until then the item has state 0.
        bool isFirstChoice = GetCurrentState() == 0 && stateToSave != 0;
        if ((isFirstChoice || alwaysPlayFirstTime) && !config.disableAnimation) SetStateForFirstTime(stateToSave);
        OnStateChanged();
        MapItemPrefs.Save(config.SaveKeyName, stateToSave);
        GardenStamp.Renew();  // the cloud has to save the change
        return true;
    }

    /// <returns>False if the player has too few coins.</returns>
    bool Pay(int price)
    {
        var inventory = MainContainer.MetaInventory;
        if (inventory.CurrentCoin < price) return false;
        if (price == 0) return true;
        AnalyticsSourceSink.Sink(Currencies.Coin, price, LocationInReports, config.SaveKeyName);
        inventory.CurrentCoin -= price;
        return true;
    }

    /// <summary>Called when the picker opens for this item.</summary>
    public virtual void SelectingProcessStarted() { }

    /// <summary>Called when the player has saved a state or gone back to the old one.</summary>
    public virtual void OnStateChanged() { }

    /// <summary>Ends a preview: the item shows its saved state again.</summary>
    public virtual void ResetState()
    {
        OnStateChanged();
        LoadLastState();
    }

    /// <summary>Shows the state.</summary>
    public abstract void UpdateSelectedItem(int state, bool playWithAnimation);

    /// <summary>Plays the animation of a state that the player has just got.</summary>
    public virtual void SetStateForFirstTime(int state) { }

    /// <summary>Lets the item hop once.</summary>
    public virtual void Bounce() { }

    /// <summary>Called when the player begins to touch the item.</summary>
    public virtual void TouchDown()
    {
        if (CanShowItemSelectionUi()) Bounce();
    }

    /// <summary>Sets what happens when the animation of a newly shown state has ended.</summary>
    public virtual void OnItemAnimationFinished(Action callback) => onAnimationFinished = callback;
    protected void AnimationFinished() => onAnimationFinished();

    /// <summary>Creates the object for a look, and lets the player touch it.</summary>
    protected ItemPiece MakePiece(string lookKey)
    {
        var piece = new ItemPiece(Object, lookKey);
        Touch?.AddArea(piece.Thing.AddTapArea());
        return piece;
    }
}
