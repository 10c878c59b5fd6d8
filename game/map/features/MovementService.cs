using System.Numerics;
using System.Text.Json.Serialization;
using Wemble.Foundation.Serialization;

namespace Wemble.Map;

/// <param name="moveSpeed">Units in one physics step, before the caller's modifier.</param>
/// <param name="home">Where its template stands, and so where it is until it has moved.</param>
public sealed record MovementConfig(string mapElementConfig, float moveSpeed, Vector3 home = default);

public sealed class MovementRepository : MapFeatureRepository<MovementConfig>
{
    public List<MovementConfig> movementConfig = [];

    protected override IEnumerable<(string, MovementConfig)> Rows() => movementConfig.Select(row => (row.mapElementConfig, row));
}

public sealed class MovementComponent : MapComponent, IDatabaseComponent
{
    /// <summary>Null: it has never moved.</summary>
    [JsonConverter(typeof(StoredAsFormConverter<Vector3>))]
    public Vector3? CurrentPos, EndPos;
    public float Speed;
}

/// <summary>Walks in a straight line, a fixed length in each physics step.</summary>
public interface IMovementService : IFundamentalService
{
    /// <summary>As a speed modifier: there in the next step.</summary>
    const float AtOnce = 1000;

    void StartMove(string element, Vector3 startPosition, Vector3 endPosition, float speedModifier);
    void StopMovement(string element);
    bool DoesEntityInert(string element);
    Vector3 GetEntityCurrentPosition(string element);
}

public sealed class MovementService(MapWorld world) : MapFeatureService<MovementRepository>(world), IMovementService
{
    public override IReadOnlyList<SystemKind> Systems => [Kind(() => new MovementLogicSystem(World))];

    protected override void Attach() => World.Attach<MovementComponent>(Repository);

    public void StartMove(string element, Vector3 startPosition, Vector3 endPosition, float speedModifier)
    {
        var move = World.Change<MovementComponent>(element);
        (move.CurrentPos, move.EndPos) = (startPosition, endPosition);
        move.Speed = Repository.GetConfigFromFeatureRepository(element).moveSpeed * speedModifier;
        // However slow the walker and however far the way.
        if (speedModifier >= IMovementService.AtOnce) move.Speed = Math.Max(move.Speed, Vector3.Distance(startPosition, endPosition) + 1);
    }

    public void StopMovement(string element)
    {
        var move = World.Change<MovementComponent>(element);
        (move.EndPos, move.Speed) = (move.CurrentPos, 0);
    }

    public bool DoesEntityInert(string element) => World.Get<MovementComponent>(element).Speed == 0;

    public Vector3 GetEntityCurrentPosition(string element) =>
        World.Get<MovementComponent>(element).CurrentPos ?? Repository.GetConfigFromFeatureRepository(element).home;

    sealed class MovementLogicSystem(MapWorld world) : MapSystem(world, typeof(MovementComponent))
    {
        public override void Update(Entity entity)
        {
            var move = World.Get<MovementComponent>(entity);
            var here = move.CurrentPos.GetValueOrDefault();
            var way = move.EndPos.GetValueOrDefault() - here;
            if (way.LengthSquared() < 1e-10f || Vector3.LessThanAll(Vector3.Abs(way), new(move.Speed)))
            {
                (move.CurrentPos, move.Speed) = (move.EndPos, 0);
                return;
            }
            move.CurrentPos = here + Vector3.Normalize(way) * move.Speed;
            World.Mark<MovementComponent>(entity);
        }
    }
}
