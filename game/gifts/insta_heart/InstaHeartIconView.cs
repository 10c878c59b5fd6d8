using System.Numerics;
using Wemble.Meta;

namespace Wemble.Gifts;

/// <summary>The map icon that offers an extra heart for opening the game's page. It disappears when the player has got the heart.</summary>
sealed class InstaHeartIconView() : MapIcon("map-page-heart", InstaHeartPopup.Show)
{
    const double SecondsBetweenBeats = 4;

    /// <returns>Null if the heart isn't offered.</returns>
    public static Component? MakeIfOffered()
    {
        if (!InstaHeartConfig.Current.IsOffered()) return null;
        return Parts.Part("extra-heart", new InstaHeartIconView { IsThere = () => !InstaHeartPref.VisitedInstaOnce });
    }

    protected override void Enabled() => Begin(Beat());

    /// <summary>The heart beats from time to time.</summary>
    IEnumerator<Wait> Beat()
    {
        while (true)
        {
            yield return Wait.Seconds(SecondsBetweenBeats);
            PictureComponent.Object.Punch(new Vector3(.16f, .16f, 0), .6, swings: 3);
        }
    }
}
