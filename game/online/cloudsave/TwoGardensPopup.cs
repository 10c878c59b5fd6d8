using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Online;

/// <summary>
/// The dialog in which the player chooses between two gardens: the one here and the one in the cloud. It opens if the one in the cloud
/// isn't a later state of the one here, so that loading it could lose progress.
/// </summary>
public sealed class TwoGardensPopup : BasePopup
{
    public const string Path = "popups/two-gardens";

    const float CardWidth = 430;

    readonly TaskCompletionSource<CloudGarden?> answer = new();
    CloudGarden? here, inCloud;  // null until Choose is called

    public override bool IgnoresEnterKey => true;

    /// <returns>The garden to keep. Null if the player closes the dialog without choosing.</returns>
    public Task<CloudGarden?> Choose(CloudGarden here, CloudGarden inCloud)
    {
        this.here = here;
        this.inCloud = inCloud;
        IgnoreTapsLonger();
        Rebuild();
        return answer.Task;
    }

    protected override Component Build() => Panel(Look.Normal, LocalizationTerms.Gardens.Title, CloseSelf,
        Speech(LocalizationTerms.Gardens.Why).Sized(38),
        Row(Theme.Gap,
            Card(LocalizationTerms.Gardens.Here, "icon-map-town", "keep here", here),
            Card(LocalizationTerms.Gardens.There, "account", "keep there", inCloud))).Wide(1060);

    Component Card(string title, string icon, string buttonName, CloudGarden? garden) => Column(Theme.Inner,
        Heading(title).OneLine(), Icon(icon, 150),
        Text($"{LocalizationTerms.General.Utils.Level} {Digits(garden?.Level ?? 1)}").Sized(50).OneLine(),
        Caption(string.Format(LocalizationTerms.Gardens.Day, Digits(garden?.Day ?? 1))).OneLine(),
        Row(8, Icon("coin", 48), Text(Digits(garden?.Coins ?? 0)).Sized(40).OneLine()),
        Caption(LastPlayed(garden)).OneLine(),
        Button(LocalizationTerms.Gardens.Keep, () => Answer(garden), ButtonLook.Secondary).AtLeast(330).Named(buttonName))
        .Inset().Wide(CardWidth);

    string LastPlayed(CloudGarden? garden)
    {
        if (garden?.LastPlayed is not { } lastPlayed) return " ";  // an empty line
        double hours = (Clock.Utc - lastPlayed).TotalHours;
        if (hours < 1 / 60.0) return LocalizationTerms.Gardens.PlayedNow;  // less than a minute ago
        if (hours < 1) return string.Format(LocalizationTerms.Gardens.PlayedMinutes, Digits((int)(hours * 60)));
        if (hours < 48) return string.Format(LocalizationTerms.Gardens.PlayedHours, Digits((int)hours));
        return string.Format(LocalizationTerms.Gardens.PlayedDays, Digits((int)(hours / 24)));
    }

    void Answer(CloudGarden? kept)
    {
        CloseNow();
        answer.TrySetResult(kept);
    }

    protected override void Destroyed() => answer.TrySetResult(null);
}
