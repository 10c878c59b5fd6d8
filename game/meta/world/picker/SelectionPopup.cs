using Wemble.Map;
using Wemble.Ui;

namespace Wemble.Meta;

/// <summary>The player tries the looks of a thing in its place, and keeps one. The town behind it stays open to their hand.</summary>
public sealed class SelectionPopup : BasePopup
{
    public const string Path = "popups/selection";
    const string FlashedKey = "Item_Selection_Tutorial_Flash";  // SAVE:

    readonly MapServices map = MapServices.Current;
    List<SelectionElementConfig> looks = [];
    Action? onConfirm;
    int? lookBefore;
    bool isFromScenario, canCancel = true, isFirstTime;

    /// <summary>Null until it is configured.</summary>
    public string? Element { get; private set; }

    /// <summary>A touch on another thing goes over to that one.</summary>
    public bool TakesOtherElements => !isFromScenario && !IsClosing;

    public void IsCalledFromScenario() => isFromScenario = true;
    public void DisableCancelButton() => canCancel = false;
    public void SetOnConfirm(Action callback) => onConfirm = callback;

    protected override void Created() => Object.AddBehind(new Shade { Colour = default, TakesTaps = false });

    /// <summary>Taken away with all other dialogs, it leaves no look that was only tried.</summary>
    protected override void Destroyed() => Restore();

    public void Config(string element)
    {
        if (element == Element) return;
        Restore();
        var row = map.Config<SelectionRepository>().GetConfigFromFeatureRepository(element);
        (Element, lookBefore) = (element, map.Variation.GetCurrentVariationIndex(element));
        if (!isFromScenario) MetaContainer.MapCameraController!.SetCameraOnMapItem(row.cameraPosition, row.cameraSize);
        isFirstTime = TakeFirstTime();
        looks = row.selectionElementConfigs.FindAll(look => map.Claim.IsClaimed(element, look.variationElementConfig.index));
        if (looks.Count > 0 && Shown < 0) Try(0);
        Rebuild();
    }

    internal static bool TakeFirstTime()
    {
        if (Stored.Bool(FlashedKey)) return false;
        Stored.Set(FlashedKey, true);
        return true;
    }

    int Shown => looks.FindIndex(look => look.variationElementConfig.index == map.Variation.GetCurrentVariationIndex(Element!));

    protected override Component Build() => Element == null ? Parts.Space() : Parts.Part("looks", new LookBar
    {
        Looks = [.. looks.Select(look => new LookOffer(look.icon, NameOf(look.icon)))], Chosen = Shown, Flashes = isFirstTime,
        Picked = Try, Confirmed = OnConfirm, Cancelled = canCancel ? CloseSelf : null,
        HearsKeys = () => !IsClosing && MainContainer.PopupManager.Top == this,
    }).Fill();

    internal static string NameOf(string icon) => TranslationUtil.Get($"Look/{icon["small-".Length..].Replace('-', '_')}");

    void Try(int place) => map.Variation.SetVariation(Element!, looks[place].variationElementConfig.index);

    public void OnConfirm()
    {
        if (IsClosing) return;
        lookBefore = null;
        GardenStamp.Renew();
        onConfirm?.Invoke();
        if (Element != null)
            foreach (string member in map.Config<InterdependentConfigsRepository>().GroupOf(Element)) map.Database.SaveNow(member);
        Run.Get<Prefs>().Save();
        CloseSelf();
    }

    public override bool CanHandleBackButton() => canCancel;

    protected override void OnClosing() => Restore();

    void Restore()
    {
        if (lookBefore is { } look) map.Variation.SetVariation(Element!, look);
        lookBefore = null;
    }
}
