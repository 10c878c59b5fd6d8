using SkiaSharp;

namespace Wemble.Map;

/// <summary>
/// An item that keeps its object and only changes its picture. While the player chooses, the picture becomes darker and brighter in turns.
/// </summary>
public sealed class MapItemMaterial(MapItemConfig config) : BaseMapItem(config)
{
    const double PulseSeconds = .6;
    const byte White = 255, Grey = 204;

    Sprite sprite = null!;
    TextureAssetProvider textures = null!;
    Tween? pulse;
    int shownLook;

    public override void Init()
    {
        sprite = MakePiece(Config.Looks[0]).Thing.Figure.Find<Sprite>()!;
        textures = new(this, Config.Looks);
        base.Init();
    }

    public override void UpdateSelectedItem(int state, bool playWithAnimation)
    {
        int look = Math.Max(0, state);
        shownLook = look;
        if (look < Config.Looks.Count)
        {
            textures.ProvideState(look, picture =>
            {
                // The look may have changed again while the picture was loading.
                if (look == shownLook && picture != null) sprite.Picture = picture;
            });
        }
        AnimationFinished();  // the picture changes without an animation
    }

    public override void SelectingProcessStarted()
    {
        base.SelectingProcessStarted();
        pulse?.Kill();
        pulse = Object.Animate(White, Grey, PulseSeconds, value =>
        {
            byte brightness = (byte)value;
            sprite.Tint = new(brightness, brightness, brightness);
        }).Loop(-1, yoyo: true);
    }

    public override void OnStateChanged()
    {
        base.OnStateChanged();
        pulse?.Kill();
        sprite.Tint = SKColors.White;
    }
}
