namespace Wemble.Ui;

/// <summary>Replaces a picture by the one for the player's language. If there is none, the picture stays.</summary>
public sealed class SpriteLocalizationHelper(Sprite image, params MatchedAddresses[] addresses) : Component
{
    protected override void Started()
    {
        string language = Run.Get<Localization>().Language;
        foreach (var match in addresses)
            if (match.languageName == language) image.Picture = Run.Get<Pictures>().Of(match.address);
    }
}
