using System.Numerics;
using System.Text.Json.Serialization;
using Wemble.Foundation.Serialization;

namespace Wemble.Map;

/// <summary>Moves elements in a straight line at a fixed speed.</summary>
public interface IMovementService : IFundamentalService
{
    /// <summary>A speed modifier with which the element reaches its end position in the next physics step. Rotations use it too.</summary>
    const float AtOnce = 1000;

    void StartMove(string element, Vector3 startPosition, Vector3 endPosition, float speedModifier);
    void StopMovement(string element);

    /// <returns>True if the element stands still.</returns>
    bool DoesEntityInert(string element);
    Vector3 GetEntityCurrentPosition(string element);
}

/// <param name="moveSpeed">The distance that the element moves in one physics step, if the speed modifier is 1.</param>
/// <param name="home">The element's position until it moves for the first time.</param>
public sealed record MovementConfig(string mapElementConfig, float moveSpeed, Vector3 home = default);

public sealed class MovementRepository : MapFeatureRepository<MovementConfig>
{
    public List<MovementConfig> movementConfig = [];

    protected override IEnumerable<(string, MovementConfig)> Rows() => movementConfig.Select(row => (row.mapElementConfig, row));
}

public sealed class MovementComponent : MapComponent, IDatabaseComponent
{
    /// <summary>Null if the element has never moved.</summary>
    [JsonConverter(typeof(StoredAsFormConverter<Vector3>))]
    public Vector3? CurrentPos, EndPos;

    /// <summary>The distance in one physics step. It is 0 while the element stands still.</summary>
    public float Speed;
}

public sealed class MovementService(MapWorld world) : MapFeatureService<MovementRepository>(world), IMovementService
{
    public override IReadOnlyList<SystemKind> Systems => [SystemFrom(() => new MovementLogicSystem(World))];

    protected override void AddComponents() => World.AddToListed<MovementComponent>(Repository);

    public void StartMove(string element, Vector3 startPosition, Vector3 endPosition, float speedModifier)
    {
        var move = World.GetAndMarkChanged<MovementComponent>(element);
        move.CurrentPos = startPosition;
        move.EndPos = endPosition;
        move.Speed = Repository.GetConfigFromFeatureRepository(element).moveSpeed * speedModifier;
    }

    public void StopMovement(string element)
    {
        var move = World.GetAndMarkChanged<MovementComponent>(element);
        move.EndPos = move.CurrentPos;
        move.Speed = 0;
    }

    public bool DoesEntityInert(string element) => World.Get<MovementComponent>(element).Speed == 0;

    public Vector3 GetEntityCurrentPosition(string element) =>
        World.Get<MovementComponent>(element).CurrentPos ?? Repository.GetConfigFromFeatureRepository(element).home;

    sealed class MovementLogicSystem(MapWorld world) : MapSystem(world, typeof(MovementComponent))
    {
        /// <summary>Moves the element by one step towards its end position.</summary>
        public override void Update(Entity entity)
        {
            var move = World.Get<MovementComponent>(entity);
            var position = move.CurrentPos.GetValueOrDefault();
            var remainingWay = move.EndPos.GetValueOrDefault() - position;
            float stepLength = move.Speed;
            if (IsEndReached(remainingWay, stepLength))
            {
                move.CurrentPos = move.EndPos;
                move.Speed = 0;
                return;
            }
            move.CurrentPos = position + Vector3.Normalize(remainingWay) * stepLength;

            // Mark the element as changed, so that it keeps moving in the next step.
            World.MarkChanged<MovementComponent>(entity);
        }

        /// <summary>Whether the element is already at its end position, or reaches it with this step.</summary>
        static bool IsEndReached(Vector3 remainingWay, float stepLength)
        {
            bool isAlreadyThere = remainingWay.LengthSquared() < 1e-10f;
            if (isAlreadyThere) return true;

            // Each axis is compared alone, so the last step can be a little longer than the others.
            return Vector3.LessThanAll(Vector3.Abs(remainingWay), new(stepLength));
        }
    }
}
