using System.Numerics;
using Wemble.Foundation;
using Wemble.Host;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Level;

/// <summary>What Toranj says in a lesson, with a button where there is nothing to tap, and an arrow.</summary>
sealed class LessonWords(CoreTutorialStep step, Action next) : View
{
    const float BubbleWidth = 940;
    readonly int left = Run.Current.Get<Reading>().RightToLeft ? 1 : 0;

    protected override Component Build() => Layers(
        step.HasDialog ? Girl() : null,
        step.HasDialog ? Speaker() : null,
        step.HasArrow ? Arrow() : null).Fill();

    /// <summary>It only explains: a button says that the player has read it.</summary>
    bool HasNothingToDo =>
        step.TutorialHighlightedCell.Count == 0 && !step.IsTrowelSelectFree && !step.IsRakeSelectFree && !step.IsWaterPipeSelectFree;

    Component Speaker()
    {
        float y = step.DialogAnchorPos switch { DialogAnchorType.TopCenter => 0, DialogAnchorType.Center => .5f, _ => 1 };
        string words = TranslationUtil.IsEnglish() ? step.DialogTextEn ?? "" : step.DialogText ?? "";
        var bubble = Bubble(words, Tail.None, BubbleWidth);
        if (step.HasDialogButton || HasNothingToDo) bubble.Holding(Button(LocalizationTerms.General.Utils.Ok, next).AtLeast(220).At(1 - left, .5f, left == 0 ? 250 : -250).Named("next"));
        return bubble.Holding(Icon("speech-tail-side-left").At(left, .5f, left == 0 ? -56 : 56))
            .At(.5f, y, step.DialogPos.X, -step.DialogPos.Y - (y - .5f) * 2 * 48);
    }

    /// <summary>Where she always stands, with her words to her right, in both languages.</summary>
    Component Girl()
    {
        var girl = Space(LevelHud.GirlWidth, LevelHud.GirlHeight);
        LevelCharacter.PutInto(girl.Object).Play("talk");
        return girl.At(left, 0, left == 0 ? Theme.Margin : -Theme.Margin, LevelHud.GirlTop);
    }

    Component Arrow()
    {
        var arrow = Icon("hint-arrow-right").At(.5f, .5f, step.ArrowPos.X, -step.ArrowPos.Y);
        arrow.Object.Angle = step.ArrowRotation.Z;
        arrow.Slide(new(60, 0), .6).With(Ease.InOutSine).Loop(-1, yoyo: true);
        return arrow;
    }
}
