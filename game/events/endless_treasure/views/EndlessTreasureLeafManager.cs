using System.Numerics;

namespace Wemble.Events;

/// <summary>Leaves that fall across its part for ever, each time on one of three kinds of path.</summary>
sealed class EndlessTreasureLeafManager : Component
{
    const int Leaves = 8, Kinds = 3;

    // Paths are measured in the world's units, ten to the screen's height.
    const float PixelsPerUnit = 108, Beyond = 70;

    protected override void Enabled() => Begin(Release());

    IEnumerator<Wait> Release()
    {
        for (int i = 0; i < Leaves; i++)
        {
            yield return Wait.Seconds(Between(.5, 1));
            var leaf = new SceneObject("leaf", Object);
            leaf.Add(new Sprite(Run.Get<Pictures>().Of($"treasure-leaf-{i % Kinds + 1}")) { Size = new(84) });
            Begin(Fall(leaf));
        }
    }

    IEnumerator<Wait> Fall(SceneObject leaf)
    {
        while (true)
        {
            var half = this.Seat().Size / 2;
            var from = new Vector2(Between(-half.X, half.X), half.Y + Beyond);
            var (sideways, spin) = DrawPath();
            float speed = Between(2, 4) * PixelsPerUnit, angle = Between(-180, 180);
            for (float seconds = 0; from.Y - speed * seconds > -from.Y; seconds += (float)Clock.Delta)
            {
                (leaf.Position, leaf.Angle) = (new(from.X + sideways(seconds) * PixelsPerUnit, from.Y - speed * seconds, 0), angle + spin * seconds);
                yield return Wait.Frame;
            }
        }
    }

    /// <summary>It spins straight down, swings, or drifts off to one side.</summary>
    (Func<float, float> Sideways, float Spin) DrawPath()
    {
        int sign = Run.VisualRandom.Next(2) == 1 ? -1 : 1;
        switch (Run.VisualRandom.Next(Kinds))
        {
            case 0: return (_ => 0, sign * Between(45, 90));
            case 1:
                float swings = Between(.1, .25), reach = Between(2, 3.5);
                return (_ => reach * (float)Math.Sin(Math.Tau * swings * Clock.Time), 0);
            default:
                float braking = Between(.1, .16), drift = sign * Between(2.5, 3.5);
                return (seconds => drift * seconds / (braking * seconds + 1), 0);
        }
    }

    float Between(double least, double most) => (float)(least + (most - least) * Run.VisualRandom.NextDouble());
}
