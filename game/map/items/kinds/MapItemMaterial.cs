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
    int shownState;

    public override void Init()
    {
        sprite = MakePiece(Config.Looks[0]).Thing.Figure.Find<Sprite>()!;
        textures = new(this, Config.Looks);
        base.Init();
    }

    public override void UpdateSelectedItem(int index, bool playWithAnimation)
    {
        int state = Math.Max(0, index);
        shownState = state;
        if (state < Config.Looks.Count)
        {
            textures.ProvideState(state, picture =>
            {
                // The state may have changed again while the picture was loading.
                if (state == shownState && picture != null) sprite.Picture = picture;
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
