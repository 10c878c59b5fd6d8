using System.Collections.Immutable;
using System.Numerics;
using Wemble.Host;

namespace Wemble.Meta;

/// <summary>The drake leads his family round the lawn in single file.</summary>
sealed class DuckFamily : Component
{
    const float TilesASecond = .32f;

    static readonly ImmutableArray<(string Picture, float Scale, float Behind)> family =
        [("drake", .62f, 0), ("duck", .58f, .95f), ("duckling", .62f, 1.65f), ("duckling", .62f, 2.15f), ("duckling", .62f, 2.65f)];

    static readonly ImmutableArray<Vector2> round = [new(5.4f, 9.4f), new(7.5f, 8.2f), new(9, 6.5f), new(8.5f, 6.2f), new(7.1f, 7.5f), new(5.2f, 8.9f)];

    readonly List<SceneObject> ducks = [];

    protected override void Created()
    {
        foreach (var (picture, scale, _) in family)
        {
            var duck = new SceneObject(picture, Object) { Scale = new(scale, scale, 1) };
            duck.Add(new Sprite(Run.Get<Pictures>().Of(picture)));
            ducks.Add(duck);
        }
    }

    protected override void LateFrame()
    {
        float ahead = (float)Clock.Time * TilesASecond + family[^1].Behind;
        for (int i = 0; i < ducks.Count; i++)
        {
            var (place, way) = At(ahead - family[i].Behind);
            Town.Stand(ducks[i], place);
            Town.Face(ducks[i], way);
            ducks[i].Angle = 5 * MathF.Sin((float)Clock.Time * 9 + i);
        }
    }

    static (Vector2 Place, Vector2 Way) At(float distance)
    {
        float length = 0;
        for (int i = 0; i < round.Length; i++) length += Side(i).Length();
        distance %= length;
        for (int i = 0; ; i = (i + 1) % round.Length)
        {
            var side = Side(i);
            if (distance <= side.Length()) return (round[i] + side * (distance / side.Length()), side);
            distance -= side.Length();
        }
    }

    static Vector2 Side(int i) => round[(i + 1) % round.Length] - round[i];
}
