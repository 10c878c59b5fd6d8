using System.Numerics;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Clan;

/// <summary>What is seen for a moment above a part, in front of the whole dialog, so that no list cuts it and no rebuilding ends it.</summary>
static class Floating
{
    /// <summary>Null where that part has gone or is hidden.</summary>
    public static T? Over<T>(Component part, Func<T> make) where T : Component
    {
        if (part.IsGone || !part.Object.ActiveInTree || part.Object.FindAbove<BasePopup>() is not { } dialog) return null;
        T made = null!;
        dialog.Add(() => [made = make().At(.5f, .5f)]);
        made.Seat().Offset = PlaceOf(part, dialog);
        return made;
    }

    static Vector2 PlaceOf(Component part, BasePopup dialog)
    {
        var at = dialog.Object.ToLocal(part.Object.WorldPosition);
        return new(TranslationUtil.IsRTL() ? -at.X : at.X, -at.Y);
    }

    /// <summary>"+10" beside its picture pops up, rises and fades.</summary>
    public static void Gain(string picture, int count, ButtonLook look, Component from)
    {
        if (Over(from, () => Row(8, Icon(picture, 84), WhiteText($"+{Digits(count)}", 64, look.Outline))) is not { } gain) return;
        var block = gain.Object.Add(new Block());
        gain.Object.Scale = new(.4f, .4f, 1);
        gain.Object.ScaleTo(1, .3).With(Ease.OutBack);
        gain.Slide(gain.Seat().Offset - new Vector2(0, 150), 1.2);
        gain.Object.Value(1, 0, .4, fade => block.Alpha = (float)fade).After(.8);
        gain.Object.Later(1.2, gain.Object.Destroy);
    }

    /// <summary>A picture hops from one part into another.</summary>
    public static void Fly(string picture, Component from, Component to)
    {
        if (Over(from, () => Icon(picture, 64)) is not { } thing) return;
        Vector2 start = thing.Seat().Offset, end = PlaceOf(to, from.Object.FindAbove<BasePopup>()!);
        thing.Object.Value(0, 1, .5, share => thing.Seat().Offset = Vector2.Lerp(start, end, (float)share) - new Vector2(0, 90 * MathF.Sin((float)share * MathF.PI)));
        thing.Object.Later(.5, thing.Object.Destroy);
    }
}
