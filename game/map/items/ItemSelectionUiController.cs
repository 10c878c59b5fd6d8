using Wemble.Meta;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Map;

/// <summary>
/// The picker for the older items. It shows three looks with their prices, and the player sees each of them on the map. If the player
/// doesn't buy one, the item gets its old look back, no matter how the picker closes.
/// </summary>
public sealed class ItemSelectionUiController : BasePopup
{
    public const string Path = "popups/item-selection";
    const string NoDecorationPicture = "slot-forbidden";

    BaseMapItem? item;

    /// <summary>Whether the player sees a picker for the first time. Then the looks flash.</summary>
    bool isFirstTime;

    /// <summary>Whether the item may show a look that the player hasn't bought.</summary>
    bool isPreviewing;

    /// <summary>Raised when the player has chosen a look and paid for it.</summary>
    public event Action Confirmed = () => { };

    /// <summary>Whether the player can switch to another item by touching it. That isn't possible while decorating.</summary>
    public bool TakesOtherItems => !IsClosing && (item == null || !item.Config.IsEventMapItem);
    public override bool ShowsCoinBalance => MapServices.Current.Activation.GetCurrentActiveMap() != MapSwitchLoader.Town;

    /// <summary>Replaces the usual shade of a dialog, because the player must see the map and touch it.</summary>
    protected override void Created() => Object.AddBehind(new Shade { Colour = default, TakesTaps = false });
    protected override void Destroyed() => EndPreview();
    protected override void OnClosing() => EndPreview();

    /// <summary>Shows the looks of this item. If the picker has shown another item, that one gets its old look back.</summary>
    public void Config(BaseMapItem newItem)
    {
        if (newItem == item) return;
        EndPreview();
        item = newItem;
        isPreviewing = true;
        isFirstTime = SelectionPopup.MarkAsSeen();
        item.SelectingProcessStarted();
        Rebuild();
    }

    protected override Component Build() => item == null ? Space() : Part("looks", new LookBar
    {
        Looks = [.. item.Config.ItemSprites.Select((picture, slot) => MakeChoice(picture, item.Config.StateOf(slot)))],
        PickedIndex = item.Config.SlotOf(item.GetCurrentState()), Flashes = isFirstTime, MustPickAnother = item.Config.IsEventMapItem,
        Picked = slot => Preview(item.Config.StateOf(slot)), Confirmed = OnConfirmSelectItem, Cancelled = CloseSelf,
        ReactsToKeys = () => !IsClosing && MainContainer.PopupManager.Top == this,
    }).Fill();

    /// <summary>The states of event items must be won first. The states of all other items can be bought at any time.</summary>
    bool IsAvailable(int state) => !item!.Config.IsEventMapItem || EventMapItemPrefs.IsStateClaimed(item.Config.SaveKeyName, state);

    LookChoice MakeChoice(string picture, int state)
    {
        bool isWithoutDecoration = item!.Config.IsEventMapItem && state == 0;
        if (isWithoutDecoration) return new(NoDecorationPicture, LocalizationTerms.OlderItems.Nothing);
        if (!IsAvailable(state)) return new(picture, LocalizationTerms.OlderItems.NotYet, () => Icon("lock", 64), IsLocked: true);
        return new(picture, SelectionPopup.NameOf(picture), () => Price(item.PriceOf(state)), CostsCoins: item.PriceOf(state) > 0);
    }

    static RowBox? Price(int coins) => coins == 0 ? null
        : Row(6, Icon("coin", 44), Text(Digits(coins)).Sized(34).Pad(0, 0, 0, 4)).Pad(12, 0, 20, 0).High(54).On("capsule");

    /// <summary>Shows the state on the map. If the player hasn't won it yet, the item is shown without decoration.</summary>
    void Preview(int state) => item!.ChangeState(IsAvailable(state) ? state : 0);

    void OnConfirmSelectItem()
    {
        if (IsClosing) return;
        isPreviewing = false;  // otherwise the item would get its old look back when the picker closes
        CloseSelf();
        int oldSavedState = item!.GetCurrentState();  // the saved state, not the one that is previewed
        bool isPaid = item.SaveState();
        if (!isPaid) return;  // SaveState has given the item its old look back and opened the shop
        PlindoAudio.Play(AudioLibrary.ITEM_EDITING);
        if (item.GetCurrentState() != oldSavedState) MapBursts.Play(MapBursts.Restored, item.Place, scale: .7f);
        Confirmed();
    }

    /// <summary>Gives the item its saved look back.</summary>
    void EndPreview()
    {
        if (isPreviewing) item.OrNullIfGone()?.ResetState();
        isPreviewing = false;
    }
}
