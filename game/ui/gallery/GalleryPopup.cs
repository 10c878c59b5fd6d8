using Wemble.Host;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Ui;

/// <summary>A dialog as others are written.</summary>
sealed class GalleryPopup : BasePopup
{
    public int Hearts = 2;

    protected override Component Build() => Panel(Look.Normal, TranslationUtil.IsRTL() ? "قلب‌ها" : "Hearts", Close,
        Layers(Icon("heart", 230), Bright(Digits(Hearts), 110, ButtonLook.Danger.Lip)),
        Row(12, Each(Enumerable.Range(0, 5), i => Icon("heart", 56))),
        Button(TranslationUtil.IsRTL() ? "باشه" : "OK", Close));
}
