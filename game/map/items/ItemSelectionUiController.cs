using Wemble.Meta;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Map;

/// <summary>The picker of the older items: three slots with their prices. However it closes, a look that was not paid for is taken back.</summary>
public sealed class ItemSelectionUiController : BasePopup
{
    public const string Path = "popups/item-selection";
    const string Nothing = "slot-forbidden";

    BaseMapItem? item;
    bool isFirstTime, isTrying;

    /// <summary>A look was paid for and stored.</summary>
    public event Action Confirmed = () => { };

    public bool TakesOtherItems => !IsClosing && item is not { Config.IsEventMapItem: true };
    public override bool ShowsCoinBalance => MapServices.Current.Activation.GetCurrentActiveMap() != MapSwitchLoader.Town;

    protected override void Created() => Object.AddBehind(new Shade { Colour = default, TakesTaps = false });
    protected override void Destroyed() => TakeBack();
    protected override void OnClosing() => TakeBack();

    public void Config(BaseMapItem chosen)
    {
        if (chosen == item) return;
        TakeBack();
        (item, isTrying, isFirstTime) = (chosen, true, SelectionPopup.TakeFirstTime());
        item.SelectingProcessStarted();
        Rebuild();
    }

    protected override Component Build() => item == null ? Space() : Part("looks", new LookBar
    {
        Looks = [.. item.Config.ItemSprites.Select((picture, i) => Offer(picture, item.Config.StateOf(i + 1)))],
        Chosen = item.Config.SlotOf(item.GetCurrentState()) - 1, Flashes = isFirstTime, WaitsForAPick = item.Config.IsEventMapItem,
        Picked = place => Try(item.Config.StateOf(place + 1)), Confirmed = OnConfirmSelectItem, Cancelled = CloseSelf,
        HearsKeys = () => !IsClosing && MainContainer.PopupManager.Top == this,
    }).Fill();

    bool IsOwned(int state) => !item!.Config.IsEventMapItem || EventMapItemPrefs.IsStateClaimed(item.Config.SaveKeyName, state);

    LookOffer Offer(string picture, int state) =>
        item!.Config.IsEventMapItem && state == 0 ? new(Nothing, LocalizationTerms.OlderItems.Nothing)
        : !IsOwned(state) ? new(picture, LocalizationTerms.OlderItems.NotYet, () => Icon("lock", 64))
        : new(picture, SelectionPopup.NameOf(picture), () => Price(item.PriceOf(state)), CostsCoins: item.PriceOf(state) > 0);

    static RowBox? Price(int coins) => coins == 0 ? null
        : Row(6, Icon("coin", 44), Text(Digits(coins)).Sized(34).Pad(0, 0, 0, 4)).Pad(12, 0, 20, 0).High(54).On("capsule");

    void Try(int state) => item!.ChangeState(IsOwned(state) ? state : 0);

    void OnConfirmSelectItem()
    {
        if (IsClosing) return;
        isTrying = false;
        CloseSelf();
        int before = item!.GetCurrentState();
        if (!item.SaveState()) return;
        PlindoAudio.Play(AudioLibrary.ITEM_EDITING);
        if (item.GetCurrentState() != before) MapBursts.Throw(MapBursts.Restored, item.Place, .7f);
        Confirmed();
    }

    void TakeBack()
    {
        if (isTrying) item.OrNullIfGone()?.ResetState();
        isTrying = false;
    }
}
