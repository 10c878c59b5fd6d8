using System.Numerics;

namespace Wemble.Map;

/// <summary>The sign over an event item while the player decorates. A tap on it opens the picker for the item.</summary>
static class ChangeSign
{
    /// <summary>The sign's height over the ground, with a decoration under it and without.</summary>
    const float HeightOverDecoration = 1.9f, HeightOverGround = .05f;
    const float HopHeight = .15f, Size = 1.2f, TapMargin = 12;

    /// <summary>Adds a sign over the item, which goes up and down until the player taps it.</summary>
    public static SceneObject MakeOver(BaseMapItem item, Action onTap)
    {
        bool isDecorated = item.GetCurrentState() != 0;
        float height = isDecorated ? HeightOverDecoration : HeightOverGround;
        var sign = new SceneObject("change", item.Object)
        {
            Rotation = MapSpace.CameraTurn, Position = item.Place + Vector3.UnitY * height, Scale = new(0, 0, 1),
        };
        var picture = sign.Run.Get<Pictures>().Of("icon-change");
        sign.Add(new Sprite(picture) { Order = MapOrders.Bursts });

        // The picture is anchored at its tip, so the middle of the tap area must be calculated.
        var pictureSize = new Vector2(picture.Width, picture.Height);
        var tapArea = new TapArea { Size = pictureSize + new Vector2(TapMargin * 2), Middle = pictureSize / 2 - picture.Anchor };
        sign.Add(tapArea).Tapped += onTap;

        sign.ScaleTo(Size, .25).With(Ease.OutBack);
        sign.MoveTo(sign.Position + Vector3.UnitY * HopHeight, .8).With(Ease.InOutSine).Loop(-1, yoyo: true);
        return sign;
    }
}
