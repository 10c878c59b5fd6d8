using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Ui;

/// <summary>All parts of the kit on one screen.</summary>
sealed class GalleryView : View
{
    int coins = 3450, tab, page = 1;
    float share = .6f;

    static string InLanguage(string persian, string english) => TranslationUtil.IsRTL() ? persian : english;

    protected override Component Build() => Layers(
        Icon("level-noon").Cover(),
        Row(Theme.Gap * 2,
            Counter("star", () => 12),
            Counter(Hearts(), Text(PersianUtil.ToLocalizeNumbers("24:10")), () => { }),
            Counter("coin", () => coins, () => coins += 1000)).At(0, 0, Theme.Margin, Theme.Margin),
        Row(Theme.Gap,
            Bar(340, () => share, () => InLanguage("۶ از ۱۰", "6 of 10")),
            IconButton("icon-settings", () => { })).At(1, 0, -Theme.Margin, Theme.Margin),
        Row(44, Buttons(), Values(), BubblesAndLevels()).At(.5f, 1, 0, -36)).Fill();

    static Component Hearts() => Layers(Icon("heart", 74), WhiteText(Digits(4), 32, ButtonLook.Danger.Outline).Pad(0, 0, 0, 8));

    Component Buttons() => Panel(Look.Normal, InLanguage("دکمه‌ها", "Buttons"), () => { },
        Button(InLanguage("شروع", "Play"), () => MainContainer.PopupManager.ShowDialog<GalleryPopup>("popups/gallery-dialog"))
            .High(124).Wide(480),
        Row(20,
            Button(InLanguage("باشه", "OK"), () => { }, ButtonLook.Secondary).High(84),
            Button(InLanguage("بعداً", "Later"), () => { }, ButtonLook.Danger).High(84)),
        Row(20,
            Button(Row(12, Icon("coin", 56), Text(Digits(900))), () => { }, ButtonLook.Gold).High(84),
            Disabled(Button(InLanguage("بسته", "Closed"), () => { }).High(84))),
        Row(24,
            ExampleSlot("rocket", SlotState.InStock, Look.Normal),
            ExampleSlot("bomb", SlotState.Chosen, Look.Normal),
            ExampleSlot("pinwheel-neutral", SlotState.Empty, Look.Normal)),
        Row(24,
            ExampleSlot("tool-rake", SlotState.Locked, Look.Hard),
            ExampleSlot("rocket", SlotState.Endless, Look.Super),
            ExampleSlot("bomb", SlotState.ForVideo, Look.Hard))).Wide(580);

    static Slot ExampleSlot(string picture, SlotState state, Look look)
    {
        var slot = Slot(picture, () => { }, look, 140);
        slot.Show(state, count: 3, labelText: state == SlotState.Locked ? Digits(13) : PersianUtil.ToLocalizeNumbers("24:10"));
        return slot;
    }

    static Button Disabled(Button button)
    {
        button.Usable = false;
        return button;
    }

    Component Values() => Layers(
        Column(20,
            Row(20,
                Setting("music", InLanguage("موسیقی", "Music"), true),
                Setting("sound-off", InLanguage("صدا", "Sound"), false)).Fill(),
            Slider(600, .4f, v => share = v),
            Bar(600, () => share),
            Field(600, "", InLanguage("نام باغ تو", "Your garden's name")),
            Row(30, Enumerable.Range(0, 3).Select(i => (Component)Text(Digits(i * 7 + 3))).ToArray()).Inset(),
            Dots(5, () => page),
            List()).Pad(40, 44, 40, 48).Wide(830).On("panel"),
        Tabs(tab, OpenTab, InLanguage("تنظیمات", "Settings"), InLanguage("خبرها", "News"), InLanguage("درباره", "About"))
            .At(0, 0, 44, -104));

    void OpenTab(int index)
    {
        tab = index;
        Rebuild();
    }

    static Component Setting(string picture, string name, bool on) =>
        Row(14, Icon(picture, 60), Text(name).OneLine(), Space().Grow(), Toggle(on, _ => { })).Inset().Grow();

    static Component List() => Rows(Enumerable.Range(1, 100), 76, () =>
    {
        Label place = Caption(""), name = Text("").To(Side.Start);
        return new(Row(20, place, name.Grow()).Pad(16, 4), i =>
        {
            place.Text = Digits(i);
            name.Text = InLanguage("باغبان", "Gardener") + " " + Digits(i * 37);
        });
    }).Size(600, 152);

    Component BubblesAndLevels() => Column(52,
        Bubble(InLanguage("کلاه‌فرنگی را بسازیم؟", "Shall we build the pavilion?"), Tail.DownStart, 400),
        Level(Look.Hard, InLanguage("مرحلهٔ ۶۴", "Level 64"), ButtonLook.Hard),
        Level(Look.Super, InLanguage("مرحلهٔ ۸۰", "Level 80"), ButtonLook.Super));

    static Component Level(Look look, string name, ButtonLook play) => Column(16,
        Row(24, Icon("crate-1", 64), Text(Digits(14))).Inset(look),
        Button(InLanguage("بزن بریم", "Let's go"), () => { }, play).High(88))
        .Pad(40, 56, 40, 40).Wide(330).On("panel" + look.Ending).Holding(Plaque(look, name, 84).At(.5f, 0, 0, -42));
}
