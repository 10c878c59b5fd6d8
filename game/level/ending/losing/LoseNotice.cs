using Wemble.Board;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Level;

/// <summary>Something the player would lose by giving up: medals, points, a streak. It is shown once before the heart goes.</summary>
/// <param name="MakePicture">Makes the picture of it.</param>
public sealed record LoseNotice(string Words, Func<Component> MakePicture)
{
    public const float Size = 96;

    /// <summary>If it was the last one, it is still seen while the heart goes.</summary>
    public bool StaysVisible { get; init; }

    /// <summary>So many of a thing would go.</summary>
    public static LoseNotice Times(string words, Picture picture, int count) => Of(words, picture, Kit.Times(count));

    public static LoseNotice Of(string words, Picture picture, string amount) => new(words, () => Row(14, Icon(picture, Size), Number(amount)));

    /// <summary>The next try would bring fewer.</summary>
    public static LoseNotice Fewer(string words, string picture, int now, int then) => new(words, () => Row(22,
        Icon(picture, Size), Number(Digits(now)),
        NextArrow(64),
        Number(Digits(then)).Coloured(ButtonLook.Danger.Outline)));

    /// <summary>Null while it holds nothing.</summary>
    public static LoseNotice? Of(KindCollector collector) => collector is { IsActive: true, TotalItemCollected: > 0 and var count }
        ? Times(LocalizationTerms.General.Popup.Tournament.SpecialItemLose, Run.Current.Get<SpriteContainer>().GetSpriteByType(collector.Kind), count)
        : null;

    static Label Number(string digits) => Text(digits).Sized(60).OneLine();
}
