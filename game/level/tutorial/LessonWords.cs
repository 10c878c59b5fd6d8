using System.Numerics;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Level;

/// <summary>What Toranj says in a lesson, with a button where there is nothing to tap, and an arrow.</summary>
/// <param name="next">Null: no button.</param>
sealed class LessonWords(CoreTutorialStep step, Action? next) : View
{
    /// <summary>What a line of her words needs below the board.</summary>
    public const float Room = 138;

    const float BesideHer = 360, LeastWidth = 1000, GearRoom = 210, ButtonWidth = 230, Edge = 14;

    protected override Component Build() => Layers(
        // On wide windows she comes along to her words.
        Row(0, Space().Grow(), Layers(step.HasDialog ? Girl() : null, Speaker()).Wide(Theme.ScreenWidth).Fill(), Space().Grow()).Fill(),
        step.HasArrow ? Arrow() : null).Fill();

    static Component Girl()
    {
        var corner = LevelCharacter.InHerCorner(Space());
        var girl = LevelCharacter.PutInto(corner.Object);
        girl.Play("talk", loop: false);
        girl.Queue("idle", loop: true);
        return corner;
    }

    /// <summary>To her right, in both languages.</summary>
    Component Speaker()
    {
        float y = step.DialogAnchorPos switch { DialogAnchorType.TopCenter => 0, DialogAnchorType.Center => .5f, _ => 1 };
        float width = Theme.ScreenWidth - BesideHer - GearRoom;
        return Layers(
                step.HasDialog ? Layers(Words().To(Side.Left)).Wide(next == null ? width : width - ButtonWidth - Theme.Gap).To(Side.Left) : null,
                next == null ? null : Button(LocalizationTerms.General.Utils.Ok, next).Wide(ButtonWidth).To(Side.Right).Named("next"))
            .Wide(width).FromLeft(0, y, BesideHer + step.DialogPos.X, -step.DialogPos.Y - (y - .5f) * 2 * Edge);
    }

    Component Words()
    {
        string words = (TranslationUtil.IsEnglish() ? step.DialogTextEn : step.DialogText) ?? "";
        var bubble = Bubble(Speech(words).Sized(40), Unmirrored.IsReadFromRight ? Tail.End : Tail.Start).Pad(44, 26, 44, 38).AtLeast(LeastWidth);
        bubble.Object.Scale = new(.85f, .85f, 1);
        bubble.Object.ScaleTo(1, .3).With(Ease.OutBack);
        return bubble;
    }

    /// <summary>It swings the way it points.</summary>
    Component Arrow()
    {
        var arrow = Icon("hint-arrow-right").FromLeft(.5f, .5f, step.ArrowPos.X, -step.ArrowPos.Y);
        arrow.Object.Angle = step.ArrowRotation.Z;
        var (up, right) = MathF.SinCos(float.DegreesToRadians(step.ArrowRotation.Z));
        arrow.Slide(new Vector2(Unmirrored.IsReadFromRight ? -right : right, -up) * 60, .6).With(Ease.InOutSine).Loop(-1, yoyo: true);
        return arrow;
    }
}
