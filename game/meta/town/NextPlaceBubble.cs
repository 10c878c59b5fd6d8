using System.Numerics;
using Wemble.Host;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Meta;

/// <summary>A few words that point to a place of the town, for a moment.</summary>
/// <param name="place">On the canvas, from its middle, y up.</param>
sealed class NextPlaceBubble(Func<string> words, Vector3 place) : View
{
    const float Width = 470, AbovePlace = 130, BelowPlace = 170, TailFromMiddle = .35f * Width, RoomAbove = 260;
    const double Seconds = 3.2;

    protected override Component Build()
    {
        // Towards the middle of the screen, whatever the direction of reading.
        float x = Run.Get<Reading>().RightToLeft ? -place.X : place.X;
        bool isLow = place.Y < RoomAbove;
        var tail = !isLow ? Tail.Up : x < 0 ? Tail.DownStart : Tail.DownEnd;
        float aside = !isLow ? 0 : x < 0 ? TailFromMiddle : -TailFromMiddle;
        return Layers(Bubble(words(), tail, Width).At(.5f, .5f, x + aside, -place.Y + (isLow ? -AbovePlace : BelowPlace))).Fill();
    }

    protected override void Started()
    {
        Object.Add(new Tip()).Show();
        Object.Later(Seconds, Close);
    }
}
