using System.Numerics;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Level;

/// <summary>Shows one step of a lesson: Toranj with her speech bubble, an arrow, and a button that leads to the next step.</summary>
/// <param name="next">Called when the player taps the button. Null if the step has no button.</param>
sealed class LessonStepView(CoreTutorialStep step, Action? next) : View
{
    /// <summary>The space that one line of text needs below the board, in pixels.</summary>
    public const float SpaceBelowBoard = 138;

    // The speech bubble stands between Toranj on the left and the settings button on the right.
    const float CharacterWidth = 360, SettingsButtonWidth = 210;
    const float MinBubbleWidth = 1000, ButtonWidth = 230, Edge = 14;

    protected override Component Build() => Layers(
        // On wide windows, Toranj stands beside her text and not at the edge of the screen.
        Row(0, Space().Grow(), Layers(step.HasDialog ? Character() : null, TextAndButton()).Wide(Theme.ScreenWidth).Fill(), Space().Grow())
            .Fill(),
        step.HasArrow ? Arrow() : null).Fill();

    static Component Character()
    {
        var corner = LevelCharacter.PlaceInCorner(Space());
        var puppet = LevelCharacter.CreatePuppet(corner.Object);
        puppet.Play("talk", loop: false);
        puppet.Queue("idle", loop: true);
        return corner;
    }

    /// <summary>The speech bubble and the button, to the right of Toranj in all languages.</summary>
    Component TextAndButton()
    {
        float y = step.DialogAnchorPos switch { DialogAnchorType.TopCenter => 0, DialogAnchorType.Center => .5f, _ => 1 };
        // Moves the text away from the screen's edge: down at the top, up at the bottom. A text in the middle doesn't move.
        float distanceFromEdge = (.5f - y) * 2 * Edge;
        float width = Theme.ScreenWidth - CharacterWidth - SettingsButtonWidth;
        return Layers(
                step.HasDialog ? Layers(SpeechBubble().To(Side.Left)).Wide(next == null ? width : width - ButtonWidth - Theme.Gap)
                    .To(Side.Left) : null,
                next == null ? null : Button(LocalizationTerms.General.Utils.Ok, next).Wide(ButtonWidth).To(Side.Right).Named("next"))
            .Wide(width).FromLeft(0, y, CharacterWidth + step.DialogPos.X, -step.DialogPos.Y + distanceFromEdge);
    }

    Component SpeechBubble()
    {
        string words = (TranslationUtil.IsEnglish() ? step.DialogTextEn : step.DialogText) ?? "";
        var tail = Unmirrored.IsRightToLeft ? Tail.End : Tail.Start;
        var bubble = Bubble(Speech(words).Sized(40), tail).Pad(44, 26, 44, 38).AtLeast(MinBubbleWidth);
        bubble.Object.Scale = new(.85f, .85f, 1);
        bubble.Object.ScaleTo(1, .3).With(Ease.OutBack);
        return bubble;
    }

    /// <summary>An arrow that moves back and forth in the direction in which it points.</summary>
    Component Arrow()
    {
        var arrow = Icon("hint-arrow-right").FromLeft(.5f, .5f, step.ArrowPos.X, -step.ArrowPos.Y);
        arrow.Object.Angle = step.ArrowRotation.Z;
        var (up, right) = MathF.SinCos(float.DegreesToRadians(step.ArrowRotation.Z));
        // Slide mirrors x for languages that are read from right to left. The arrow isn't mirrored, so x is negated here for them.
        var direction = new Vector2(Unmirrored.IsRightToLeft ? -right : right, -up);
        arrow.Slide(direction * 100, 1).With(Ease.InOutSine).Loop(-1, yoyo: true);
        return arrow;
    }
}
