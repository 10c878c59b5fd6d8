using System.Numerics;
using Wemble.Meta;

namespace Wemble.Gifts;

/// <summary>Offers one more heart for a visit to the game's page, until that was made.</summary>
sealed class InstaHeartIconView() : MapIcon("map-page-heart", InstaHeartPopup.Show)
{
    const double BeatEvery = 4;

    public static Component? MakeWhenDue() => InstaHeartConfig.Current.IsOffered()
        ? Parts.Part("extra-heart", new InstaHeartIconView { IsThere = () => !InstaHeartPref.VisitedInstaOnce }) : null;

    protected override void Enabled() => Begin(Beat());

    IEnumerator<Wait> Beat()
    {
        while (true)
        {
            yield return Wait.Seconds(BeatEvery);
            Picture.Object.Punch(new Vector3(.16f, .16f, 0), .6, swings: 3);
        }
    }
}
