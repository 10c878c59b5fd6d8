using System.Numerics;
using SkiaSharp;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Meta;

/// <summary>The credits. They rise into view from below, and begin again at the end.</summary>
public sealed class CreatorsPopup : BasePopup
{
    public const string Path = "popups/creators";

    const float Width = 880, Height = 640, UnitsPerSecond = 110;
    const double SecondsUntilShown = .2;

    Component credits = null!;

    /// <summary>Opens the credits after a moment. Further taps in the meantime don't open them twice.</summary>
    public static void ShowSoon()
    {
        var popups = MainContainer.PopupManager;
        var currentDialog = popups.Top;
        if (currentDialog == null) return;
        currentDialog.Object.StopMotion(Path);  // ends the wait that an earlier tap has begun
        currentDialog.Object.Later(SecondsUntilShown, () => popups.ShowDialog<CreatorsPopup>(Path)).Named(Path);
    }

    protected override Component Build()
    {
        credits = Column(40,
            Logo(460),
            Credit("nana-golab", LocalizationTerms.Creators.NanaGolab),
            Credit("agha-joon", LocalizationTerms.Creators.AghaJoon),
            Credit("toranj", LocalizationTerms.Creators.Toranj),
            Credit("firuz", LocalizationTerms.Creators.Firuz),
            Credit("niloo", LocalizationTerms.Creators.Niloo),
            Credit("uncle-pinwheel", LocalizationTerms.Creators.UnclePinwheel),
            Credit("baker-crisp", LocalizationTerms.Creators.BakerCrisp),
            Credit("mr-stamp", LocalizationTerms.Creators.MrStamp),
            Credit("mr-ruler", LocalizationTerms.Creators.MrRuler),
            Speech(LocalizationTerms.Meta.Popup.Setting.AboutUs.Credits).Sized(32).Wide(Width)).At(.5f, 0);
        var window = Layers(credits).Size(Width, Height);
        window.Object.Add(new Block { ClipArea = SKRect.Create(-Width / 2, -Height / 2, Width, Height) });
        credits.Layout().Offset = new(0, Height);
        return Panel(Look.Normal, LocalizationTerms.Meta.Popup.Setting.AboutUs.Creators, CloseSelf, window).Wide(Width + 108);
    }

    static Component Credit(string puppet, string role) =>
        Row(30, Layers(Figure(puppet, 240, "idle")).Wide(220), Heading(role).To(Side.Start).Wide(500));

    protected override void Frame()
    {
        var layout = credits.Layout();
        float y = layout.Offset.Y - UnitsPerSecond * (float)Clock.Delta;
        bool isAtEnd = y < -layout.Size.Y - Height / 4;
        layout.Offset = new Vector2(0, isAtEnd ? Height : y);
    }

    /// <summary>Closes the dialog without an animation.</summary>
    public override void CloseSelf()
    {
        PlindoAudio.Play(AudioLibrary.BUTTON_CLOSE);
        CloseNow();
    }
}
