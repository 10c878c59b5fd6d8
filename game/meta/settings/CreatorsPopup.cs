using System.Numerics;
using SkiaSharp;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Meta;

/// <summary>The credits roll by, round and round.</summary>
public sealed class CreatorsPopup : BasePopup
{
    public const string Path = "popups/creators";

    const float Width = 880, Height = 640, UnitsASecond = 110;
    const double ShownAfter = .2;

    Component roll = null!;

    public static void ShowSoon()
    {
        var popups = MainContainer.PopupManager;
        if (popups.Top is not { } asking) return;
        asking.Object.StopMotion(Path);
        asking.Object.Later(ShownAfter, () => popups.ShowDialog<CreatorsPopup>(Path)).Named(Path);
    }

    protected override Component Build()
    {
        roll = Column(40,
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
        var window = Layers(roll).Size(Width, Height);
        window.Object.Add(new Block { ClipArea = SKRect.Create(-Width / 2, -Height / 2, Width, Height) });
        roll.Seat().Offset = new(0, Height / 4);
        return Panel(Look.Normal, LocalizationTerms.Meta.Popup.Setting.AboutUs.Creators, CloseSelf, window).Wide(Width + 108);
    }

    static Component Credit(string puppet, string role) => Row(30, Layers(Figure(puppet, 240, "idle")).Wide(220), Heading(role).To(Side.Start).Wide(500));

    protected override void Frame()
    {
        var seat = roll.Seat();
        float y = seat.Offset.Y - UnitsASecond * (float)Clock.Delta;
        seat.Offset = new Vector2(0, y < -seat.Size.Y - Height / 4 ? Height : y);
    }

    /// <summary>At once.</summary>
    public override void CloseSelf()
    {
        PlindoAudio.Play(AudioLibrary.BUTTON_CLOSE);
        CloseNow();
    }
}
