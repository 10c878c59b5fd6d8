using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Board;

/// <summary>Tells the player that the tiles are being shuffled, and disappears after a moment.</summary>
sealed class ShuffleText : View
{
    protected override Component Build() =>
        Layers(Ribbon(LocalizationTerms.Core.Board.Shuffle, 920, "ribbon-turquoise").At(.5f, .5f));

    public static void ShowIn(Canvas canvas)
    {
        if (canvas.Object.FindBelow<ShuffleText>() == null) canvas.Open(new ShuffleText());
    }

    protected override void Started() => Begin(ShowForAMoment());

    IEnumerator<Wait> ShowForAMoment()
    {
        yield return Wait.For(Inside.ScaleTo(.4f, .3).With(Ease.OutBack).Backwards());
        yield return Wait.Seconds(1.5);
        yield return Wait.For(Inside.ScaleTo(0, .2).With(Ease.InBack));
        Object.Destroy();
    }
}
