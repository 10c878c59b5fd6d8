using System.Numerics;

namespace Wemble.Map;

/// <summary>Bobs over an event item while the player decorates.</summary>
static class ChangeSign
{
    const float OverTheItem = 1.9f, OverTheGround = .05f, Bob = .15f, Size = 1.2f, Margin = 12;

    public static SceneObject Over(BaseMapItem item, Action tapped)
    {
        float height = item.GetCurrentState() == 0 ? OverTheGround : OverTheItem;
        var sign = new SceneObject("change", item.Object) { Rotation = MapSpace.CameraTurn, Position = item.Place + Vector3.UnitY * height, Scale = new(0, 0, 1) };
        var pin = sign.Run.Get<Pictures>().Of("icon-change");
        var size = new Vector2(pin.Width, pin.Height);
        sign.Add(new Sprite(pin) { Order = MapOrders.Bursts });
        sign.Add(new TapArea { Size = size + new Vector2(Margin * 2), Middle = size / 2 - pin.Anchor }).Tapped += tapped;  // it is anchored at its tip
        sign.ScaleTo(Size, .25).With(Ease.OutBack);
        sign.MoveTo(sign.Position + Vector3.UnitY * Bob, .8).With(Ease.InOutSine).Loop(-1, yoyo: true);
        return sign;
    }
}
