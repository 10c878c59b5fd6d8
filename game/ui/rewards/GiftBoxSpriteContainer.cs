using System.Collections.Immutable;

namespace Wemble.Ui;

/// <summary>The colours of gift boxes. Each has a picture for lists, and a skin for the animated box that opens.</summary>
public static class GiftBoxSpriteContainer
{
    static readonly ImmutableArray<GiftBoxInfo> boxes =
    [
        .. ((string[])["blue", "green", "yellow", "orange", "purple", "red"])
            .Select(colour => new GiftBoxInfo(colour, $"gift-{colour}-1", colour)),
    ];

    /// <summary>Finds a box by its colour, written in upper or lower case. Returns the first box if the colour is unknown.</summary>
    public static GiftBoxInfo FindByKey(string key) =>
        boxes.FirstOrDefault(box => box.Key.Equals(key, StringComparison.OrdinalIgnoreCase), boxes[0]);

    /// <summary>Returns the first box if there is none with this index.</summary>
    public static GiftBoxInfo GetGiftByIndex(int index) => boxes.ElementAtOrDefault(index) ?? boxes[0];

    /// <summary>Finds the box that a picture shows. There are several pictures of each box.</summary>
    public static GiftBoxInfo FindBySprite(Picture picture) => FindByKey(ColourIn(picture) ?? "");

    public static bool IsBox(Picture picture) => ColourIn(picture) != null;

    /// <summary>The colour in the name of a picture, such as "blue" in "gift-blue-1". Null if it isn't a gift box.</summary>
    static string? ColourIn(Picture picture) => picture.Name.Split('-') is ["gift", var colour, _] ? colour : null;
}

/// <param name="Key">The colour.</param>
/// <param name="Sprite">The name of the picture.</param>
public sealed record GiftBoxInfo(string Key, string Sprite, string SkinName);
