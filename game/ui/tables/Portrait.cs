using static Wemble.Host.Parts;

namespace Wemble.Ui;

/// <summary>The picture of a player. Computer players, the residents of the town, have a small leaf at the corner.</summary>
public sealed class Portrait(Sprite face, Sprite leaf) : Component
{
    const float LeafShare = .4f;

    public static Portrait Make(float size, string picture = "avatar-toranj", bool isResident = false)
    {
        Sprite face = Icon(picture, size), leaf = Icon("resident-leaf", size * LeafShare);
        leaf.Object.Active = isResident;
        return Part("portrait", new Portrait(face, leaf)).Size(size, size).Holding(face, leaf.At(1, 1, size * .06f, size * .04f));
    }

    /// <summary>A line that explains the leaf. It stands under every list that can contain residents.</summary>
    public static Component Legend() =>
        Row(10, Icon("resident-leaf", 34), Kit.Caption(LocalizationTerms.Contest.Residents).Sized(Theme.Small).OneLine());

    public void Show(string picture, bool isResident)
    {
        face.Picture = Run.Get<Pictures>().Of(picture);
        leaf.Object.Active = isResident;
    }
}
