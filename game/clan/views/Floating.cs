using System.Numerics;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Clan;

/// <summary>
/// Shows something for a moment in front of a part of a dialog. It is added to the dialog itself, so a list doesn't clip it, and it stays
/// if the part is built again.
/// </summary>
static class Floating
{
    /// <summary>Adds a component to the dialog, in front of one of the dialog's parts.</summary>
    /// <returns>Null if the part is hidden or destroyed.</returns>
    public static T? ShowInFrontOf<T>(Component part, Func<T> make) where T : Component
    {
        if (part.IsGone || !part.Object.ActiveInTree) return null;
        var dialog = part.Object.FindAbove<BasePopup>();
        if (dialog == null) return null;

        var component = dialog.AddPart(() => make().At(.5f, .5f));
        component.Layout().Offset = OffsetOf(part, dialog);
        return component;
    }

    /// <summary>Where a part is, relative to the middle of the dialog. In Persian the layout is mirrored, and so are offsets.</summary>
    static Vector2 OffsetOf(Component part, BasePopup dialog)
    {
        var position = dialog.Object.ToLocal(part.Object.WorldPosition);
        return new(TranslationUtil.IsRTL() ? -position.X : position.X, -position.Y);
    }

    /// <summary>Shows what the player has got, such as "+10" beside a coin. It rises and fades.</summary>
    public static void ShowGain(string picture, int count, ButtonLook look, Component from)
    {
        var gain = ShowInFrontOf(from, () => Row(8, Icon(picture, 84), WhiteText($"+{Digits(count)}", 64, look.Outline)));
        if (gain == null) return;
        var block = gain.Object.Add(new Block());
        gain.Object.Scale = new(.4f, .4f, 1);
        gain.Object.ScaleTo(1, .3).With(Ease.OutBack);
        gain.Slide(gain.Layout().Offset - new Vector2(0, 150), 1.2);
        gain.Object.Animate(1, 0, .4, alpha => block.Alpha = (float)alpha).After(.8);
        gain.Object.Later(1.2, gain.Object.Destroy);
    }

    /// <summary>Lets a picture fly in an arc from one part to another.</summary>
    public static void FlyPicture(string picture, Component from, Component to)
    {
        var icon = ShowInFrontOf(from, () => Icon(picture, 64));
        if (icon == null) return;
        Vector2 start = icon.Layout().Offset;
        Vector2 end = OffsetOf(to, from.Object.FindAbove<BasePopup>()!);
        icon.Object.Animate(0, 1, .5, value =>
        {
            float progress = (float)value;
            float height = 90 * MathF.Sin(progress * MathF.PI);
            icon.Layout().Offset = Vector2.Lerp(start, end, progress) - new Vector2(0, height);
        });
        icon.Object.Later(.5, icon.Object.Destroy);
    }
}
