namespace Wemble.Events;

/// <summary>Lets leaves fall over the dialog, again and again.</summary>
sealed class EndlessTreasureLeafManager : Component
{
    const int LeafCount = 8, LeafPictures = 3, PathKinds = 3;

    /// <summary>Speeds and distances of the paths are in units of a tenth of the screen's height.</summary>
    const float PixelsPerUnit = 108;

    /// <summary>How far above and below the dialog leaves begin and end, so that they don't appear suddenly.</summary>
    const float OutsideMargin = 70;

    protected override void Enabled() => Begin(ReleaseLeaves());

    IEnumerator<Wait> ReleaseLeaves()
    {
        for (int i = 0; i < LeafCount; i++)
        {
            yield return Wait.Seconds(RandomBetween(.5, 1));
            var leaf = new SceneObject("leaf", Object);
            leaf.Add(new Sprite(Run.Get<Pictures>().Of($"treasure-leaf-{i % LeafPictures + 1}")) { Size = new(84) });
            Begin(Fall(leaf));
        }
    }

    IEnumerator<Wait> Fall(SceneObject leaf)
    {
        while (true)
        {
            // Positions count from the middle of the dialog.
            var halfSize = this.Layout().Size / 2;
            float startX = RandomBetween(-halfSize.X, halfSize.X);
            float startY = halfSize.Y + OutsideMargin;
            var (sidewaysAt, degreesPerSecond) = PickPath();
            float speed = RandomBetween(2, 4) * PixelsPerUnit;
            float startAngle = RandomBetween(-180, 180);

            // The leaf falls until it is as far below the middle as it began above it.
            for (float seconds = 0; startY - speed * seconds > -startY; seconds += (float)Clock.Delta)
            {
                leaf.Position = new(startX + sidewaysAt(seconds) * PixelsPerUnit, startY - speed * seconds, 0);
                leaf.Angle = startAngle + degreesPerSecond * seconds;
                yield return Wait.Frame;
            }
        }
    }

    /// <returns>How far the leaf has moved sideways after a number of seconds, and how fast it turns.</returns>
    (Func<float, float> SidewaysAt, float DegreesPerSecond) PickPath()
    {
        int direction = Run.VisualRandom.Next(2) == 1 ? -1 : 1;
        switch (Run.VisualRandom.Next(PathKinds))
        {
            // The leaf falls straight down and turns.
            case 0: return (_ => 0, direction * RandomBetween(45, 90));

            // The leaf swings from side to side.
            case 1:
                float swingsPerSecond = RandomBetween(.1, .25);
                float swingWidth = RandomBetween(2, 3.5);

                // With Clock.Time in place of the leaf's own seconds, not every leaf begins in the middle of its swing.
                return (_ => swingWidth * (float)Math.Sin(Math.Tau * swingsPerSecond * Clock.Time), 0);

            // The leaf drifts to one side, more and more slowly.
            default:
                float braking = RandomBetween(.1, .16);
                float driftSpeed = direction * RandomBetween(2.5, 3.5);
                return (seconds => driftSpeed * seconds / (braking * seconds + 1), 0);
        }
    }

    float RandomBetween(double min, double max) => (float)(min + (max - min) * Run.VisualRandom.NextDouble());
}
