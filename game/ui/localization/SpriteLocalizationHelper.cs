namespace Wemble.Ui;

/// <summary>Gives a picture the version of the player's language. Without one it stays as it is.</summary>
public sealed class SpriteLocalizationHelper(Sprite image, params MatchedAddresses[] addresses) : Component
{
    protected override void Started()
    {
        string language = Run.Get<Localization>().Language;
        foreach (var match in addresses)
            if (match.languageName == language) image.Picture = Run.Get<Pictures>().Of(match.address);
    }
}
