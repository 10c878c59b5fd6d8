using SkiaSharp;

namespace Wemble.Map;

/// <summary>One object whose picture changes. It pulses while the player chooses.</summary>
public sealed class MapItemMaterial(MapItemConfig config) : BaseMapItem(config)
{
    const double PulseSeconds = .6;
    const byte White = 255, Grey = 204;

    Sprite cloth = null!;
    TextureAssetProvider textures = null!;
    Tween? pulse;
    int shown;

    public override void Init()
    {
        cloth = Make(Config.Looks[0]).Thing.Figure.Find<Sprite>()!;
        textures = new(this, Config.Looks);
        base.Init();
    }

    public override void UpdateSelectedItem(int index, bool playWithAnimation)
    {
        int state = shown = Math.Max(0, index);
        if (state < Config.Looks.Count) textures.ProvideState(state, picture =>
        {
            if (state == shown && picture != null) cloth.Picture = picture;
        });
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
