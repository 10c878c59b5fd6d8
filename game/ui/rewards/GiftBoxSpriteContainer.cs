using System.Collections.Immutable;

namespace Wemble.Ui;

/// <summary>The colours of gift boxes: a still picture for lists, and the skin in which the same box opens.</summary>
public static class GiftBoxSpriteContainer
{
    static readonly ImmutableArray<GiftBoxInfo> info =
        [.. ((string[])["blue", "green", "yellow", "orange", "purple", "red"]).Select(colour => new GiftBoxInfo(colour, $"gift-{colour}-1", colour))];

    /// <summary>In any letter case; the first box for a key that none has.</summary>
    public static GiftBoxInfo FindByKey(string key) => info.FirstOrDefault(box => box.Key.Equals(key, StringComparison.OrdinalIgnoreCase), info[0]);

    /// <summary>The first box for an index that none has.</summary>
    public static GiftBoxInfo GetGiftByIndex(int index) => info.ElementAtOrDefault(index) ?? info[0];

    /// <summary>The box that a picture shows, in any of its sizes.</summary>
    public static GiftBoxInfo FindBySprite(Picture picture) => FindByKey(ColourOn(picture) ?? "");

    public static bool IsBox(Picture picture) => ColourOn(picture) != null;

    static string? ColourOn(Picture picture) => picture.Name.Split('-') is ["gift", var colour, _] ? colour : null;
}

public sealed record GiftBoxInfo(string Key, string Sprite, string SkinName);
