using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Online;

/// <summary>Two gardens of one player, both played since they parted. They keep one.</summary>
public sealed class TwoGardensPopup : BasePopup
{
    public const string Path = "popups/two-gardens";

    const float CardWidth = 430;

    readonly TaskCompletionSource<CloudGarden?> answer = new();
    CloudGarden? here, there;

    public override bool IgnoresEnterKey => true;

    /// <returns>Null: closed without an answer.</returns>
    public Task<CloudGarden?> Choose(CloudGarden here, CloudGarden there)
    {
        (this.here, this.there) = (here, there);
        Rebuild();
        return answer.Task;
    }

    protected override Component Build() => Panel(Look.Normal, LocalizationTerms.Gardens.Title, CloseSelf,
        Speech(LocalizationTerms.Gardens.Why).Sized(38),
        Row(Theme.Gap, Card(LocalizationTerms.Gardens.Here, "icon-map-town", "keep here", here), Card(LocalizationTerms.Gardens.There, "account", "keep there", there))).Wide(1060);

    Component Card(string place, string picture, string name, CloudGarden? garden) => Column(Theme.Inner,
        Heading(place).OneLine(), Icon(picture, 150),
        Text($"{LocalizationTerms.General.Utils.Level} {Digits(garden?.Level ?? 1)}").Sized(50).OneLine(),
        Caption(string.Format(LocalizationTerms.Gardens.Day, Digits(garden?.Day ?? 1))).OneLine(),
        Row(8, Icon("coin", 48), Text(Digits(garden?.Coins ?? 0)).Sized(40).OneLine()),
        Caption(LastPlayed(garden)).OneLine(),
        Button(LocalizationTerms.Gardens.Keep, () => Answer(garden), ButtonLook.Secondary).AtLeast(330).Named(name)).Inset().Wide(CardWidth);

    string LastPlayed(CloudGarden? garden)
    {
        if (garden?.LastPlayed is not { } moment) return " ";
        double hours = (Clock.Utc - moment).TotalHours;
        return hours < 1 / 60.0 ? LocalizationTerms.Gardens.PlayedNow
            : hours < 1 ? string.Format(LocalizationTerms.Gardens.PlayedMinutes, Digits((int)(hours * 60)))
            : hours < 48 ? string.Format(LocalizationTerms.Gardens.PlayedHours, Digits((int)hours))
            : string.Format(LocalizationTerms.Gardens.PlayedDays, Digits((int)(hours / 24)));
    }

    void Answer(CloudGarden? kept)
    {
        CloseNow();
        answer.TrySetResult(kept);
    }

    protected override void Destroyed() => answer.TrySetResult(null);
}
