using Wemble.Board;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Level;

/// <summary>
/// Something that the player loses by giving up, such as medals or a streak of wins. The dialogs show it before the player finally gives
/// up.
/// </summary>
/// <param name="MakePicture">Makes the component that shows what is lost.</param>
public sealed record LoseNotice(string Words, Func<Component> MakePicture)
{
    public const float PictureSize = 96;

    /// <summary>
    /// Whether the notice stays visible while the lose dialog shows how the player loses a heart. If not, the open targets take its place.
    /// </summary>
    public bool StaysDuringHeartLoss { get; init; }

    public static LoseNotice Of(string words, Picture picture, string amount) =>
        new(words, () => Row(14, Icon(picture, PictureSize), Number(amount)));

    /// <summary>
    /// Warns that the player can win less in the next attempt: <paramref name="then"/> things instead of <paramref name="now"/>.
    /// </summary>
    public static LoseNotice Fewer(string words, string picture, int now, int then) => new(words, () => Row(22,
        Icon(picture, PictureSize), Number(Digits(now)),
        NextArrow(64),
        Number(Digits(then)).Coloured(ButtonLook.Danger.Outline)));

    /// <summary>The player loses the items that they have collected for a contest.</summary>
    /// <returns>Null if nothing was collected.</returns>
    public static LoseNotice? Of(KindCollector collector)
    {
        if (collector.TotalItemCollected <= 0) return null;
        var picture = Run.Current.Get<SpriteContainer>().GetSpriteByType(collector.Kind);
        return Of(LocalizationTerms.General.Popup.Tournament.SpecialItemLose, picture, Times(collector.TotalItemCollected));
    }

    static Label Number(string digits) => Text(digits).Sized(60).OneLine();
}
