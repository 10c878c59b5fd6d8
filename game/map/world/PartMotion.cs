namespace Wemble.Map;

/// <summary>The ways in which a part of a picture can move.</summary>
enum PartKind { Still, Smoke, Water, Ripples, Flame, Glow, Wing, Swing, String, Fish, Wheel, Rays, HourHand, MinuteHand, Peck, Wag }

static class PartMotion
{
    /// <summary>Finds out how a part moves by its name. A number at the end of the name, as in "flame-2", doesn't matter.</summary>
    public static PartKind KindOf(string partName, string picture) => partName.TrimEnd("-0123456789".ToCharArray()) switch
    {
        "smoke" or "steam" => PartKind.Smoke,
        "water" or "flow" => PartKind.Water,
        "ripples" => PartKind.Ripples,
        "flame" or "fire" => PartKind.Flame,
        "glow" => PartKind.Glow,
        // The wings of a gate are its doors. They stand still.
        "wing-left" or "wing-right" when !picture.StartsWith("iso-gate", StringComparison.Ordinal) => PartKind.Wing,
        "wing-far" or "wing-near" or "tail" => PartKind.Wag,
        "swing" or "flag" or "sign" or "parasol" => PartKind.Swing,
        "string" => PartKind.String,
        "fish" => PartKind.Fish,
        "wheel" or "wheel-back" => PartKind.Wheel,
        "rays" => PartKind.Rays,
        "hand-hour" => PartKind.HourHand,
        "hand-minute" => PartKind.MinuteHand,
        "pigeon" or "head" => PartKind.Peck,
        _ => PartKind.Still,
    };
}
