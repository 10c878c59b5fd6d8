using SkiaSharp;
using Wemble.Host;

namespace Wemble.Map;

/// <summary>One object whose picture changes. It pulses while the player chooses.</summary>
public sealed class MapItemMaterial(MapItemConfig config) : BaseMapItem(config)
{
    const double PulseSeconds = .6;
    const byte White = 255, Grey = 204;

    Sprite cloth = null!;
    Tween? pulse;

    public override void Init()
    {
        cloth = Make(Config.Looks[0]).Thing.Figure.Find<Sprite>()!;
        base.Init();
    }

    public override void UpdateSelectedItem(int index, bool playWithAnimation)
    {
        if (Config.Looks.ElementAtOrDefault(Math.Max(0, index)) is { } key)
            cloth.Picture = Run.Get<Pictures>().Of(MapScenery.Current.Looks[key].Things[0].Pictures.First());
        AnimationFinished();
    }

    public override void SelectingProcessStarted()
    {
        base.SelectingProcessStarted();
        pulse?.Kill();
        pulse = Object.Value(White, Grey, PulseSeconds, shade => cloth.Tint = new((byte)shade, (byte)shade, (byte)shade)).Loop(-1, yoyo: true);
    }

    public override void OnStateChanged()
    {
        base.OnStateChanged();
        pulse?.Kill();
        cloth.Tint = SKColors.White;
    }
}
