using Wemble.Map;
using Wemble.Ui;

namespace Wemble.Meta;

/// <summary>
/// Lets the player choose how an element of the map looks. Each look is shown on the map at once. While the dialog is open, the player can
/// still move the map.
/// </summary>
public sealed class SelectionPopup : BasePopup
{
    public const string Path = "popups/selection";
    const string FirstTimeKey = "Item_Selection_Tutorial_Flash";  // SAVE: don't change the key name

    readonly MapServices map = MapServices.Current;
    List<SelectionElementConfig> looks = [];
    Action? onConfirm;

    /// <summary>The look that the element had at first. It is restored if the player cancels. Null if nothing has to be restored.</summary>
    int? lookBefore;
    bool isFromScenario, canCancel = true, isFirstTime;

    /// <summary>The element whose look is chosen. Null before <see cref="Config"/> is called.</summary>
    public string? Element { get; private set; }

    /// <summary>
    /// Whether the player can change to another element of the map by touching it. In a scene of the story that isn't possible.
    /// </summary>
    public bool TakesOtherElements => !isFromScenario && !IsClosing;

    /// <summary>Call this before <see cref="Config"/> if a scene of the story opens the dialog.</summary>
    public void IsCalledFromScenario() => isFromScenario = true;
    public void DisableCancelButton() => canCancel = false;
    public void SetOnConfirm(Action callback) => onConfirm = callback;

    /// <summary>Replaces the dark shade behind dialogs by an invisible one, through which the player can touch the map.</summary>
    protected override void Created() => Object.AddBehind(new Shade { Colour = default, TakesTaps = false });

    /// <summary>If all dialogs are removed at once, a look that wasn't confirmed must not stay.</summary>
    protected override void Destroyed() => RestoreLook();

    /// <summary>Shows those looks of an element that the player owns.</summary>
    public void Config(string element)
    {
        if (element == Element) return;
        RestoreLook();  // undoes a look of the previous element that wasn't confirmed
        var settings = map.Config<SelectionRepository>().GetConfigFromFeatureRepository(element);
        Element = element;
        lookBefore = map.Variation.GetCurrentVariationIndex(element);
        if (!isFromScenario) MetaContainer.MapCameraController!.SetCameraOnMapItem(settings.cameraPosition, settings.cameraSize);
        isFirstTime = MarkAsSeen();  // the looks flash when the player sees a picker for the first time
        looks = settings.selectionElementConfigs.FindAll(look => map.Claim.IsClaimed(element, look.variationElementConfig.index));
        if (looks.Count > 0 && ShownIndex < 0) ShowLook(0);  // the element may be a ruin, which isn't one of the looks
        Rebuild();
    }

    /// <summary>Stores that the player has seen this dialog.</summary>
    /// <returns>True if they hadn't seen it before.</returns>
    internal static bool MarkAsSeen()
    {
        if (Stored.Bool(FirstTimeKey)) return false;
        Stored.Set(FirstTimeKey, true);
        return true;
    }

    /// <summary>The index of the look that the element has now, or -1 if it isn't among the offered ones.</summary>
    int ShownIndex => looks.FindIndex(look => look.variationElementConfig.index == map.Variation.GetCurrentVariationIndex(Element!));

    protected override Component Build() => Element == null ? Parts.Space() : Parts.Part("looks", new LookBar
    {
        Looks = [.. looks.Select(look => new LookChoice(look.icon, NameOf(look.icon)))], PickedIndex = ShownIndex, Flashes = isFirstTime,
        Picked = ShowLook, Confirmed = OnConfirm, Cancelled = canCancel ? CloseSelf : null,
        ReactsToKeys = () => !IsClosing && MainContainer.PopupManager.Top == this,
    }).Fill();

    /// <summary>
    /// Returns the name of a look in the player's language. Its term is made from the look's icon: <c>small-iso-gate-brick</c> has the term
    /// <c>Look/iso_gate_brick</c>.
    /// </summary>
    internal static string NameOf(string icon) => TranslationUtil.Get($"Look/{icon["small-".Length..].Replace('-', '_')}");

    void ShowLook(int index) => map.Variation.SetVariation(Element!, looks[index].variationElementConfig.index);

    public void OnConfirm()
    {
        if (IsClosing) return;
        lookBefore = null;  // otherwise the old look would be restored when this dialog closes
        GardenStamp.Renew();  // the cloud has to save the change
        onConfirm?.Invoke();
        if (Element != null)
        {
            // Save the element, and also those that always change their look together with it.
            var group = map.Config<InterdependentConfigsRepository>().GroupOf(Element);
            foreach (string member in group) map.Database.SaveNow(member);
        }
        Run.Get<Prefs>().Save();
        CloseSelf();
    }

    public override bool CanHandleBackButton() => canCancel;

    protected override void OnClosing() => RestoreLook();

    void RestoreLook()
    {
        if (lookBefore != null) map.Variation.SetVariation(Element!, lookBefore.Value);
        lookBefore = null;
    }
}
