using System.Numerics;
using System.Text.Json.Serialization;
using Wemble.Foundation.Serialization;

namespace Wemble.Map;

/// <param name="rotateSpeed">Degrees in one physics step, before the caller's modifier.</param>
/// <param name="home">How its template stands, and so how it is turned until it has been turned.</param>
public sealed record RepositoryConfig(string mapElementConfig, float rotateSpeed, Vector3 home = default);

public sealed class RotationRepository : MapFeatureRepository<RepositoryConfig>
{
    public List<RepositoryConfig> rotationConfigs = [];

    protected override IEnumerable<(string, RepositoryConfig)> Rows() => rotationConfigs.Select(row => (row.mapElementConfig, row));
}

public sealed class RotationComponent : MapComponent, IDatabaseComponent
{
    public int Version { get; set; }

    /// <summary>Null: it has never been turned.</summary>
    [JsonConverter(typeof(StoredAsFormConverter<Quaternion>))]
    public Quaternion? CurrentAxis, EndAxis;
    public float Omega;
}

/// <summary>Turns by a fixed angle in each physics step; angles as in <see cref="Facing"/>. An element without a row never turns.</summary>
public interface IRotationService : IFundamentalService
{
    void StartRotate(string element, Vector3 startAxis, Vector3 endAxis, float speedModifier);
    void StopRotation(string element);
    Vector3 GetCurrentRotation(string element);
    bool DoesEntityInert(string element);
}

public sealed class RotationService(MapWorld world) : MapFeatureService<RotationRepository>(world), IRotationService
{
    public override IReadOnlyList<SystemKind> Systems => [Kind(() => new RotationLogicSystem(World))];

    protected override void Attach() => World.Attach<RotationComponent>(Repository);

    public void StartRotate(string element, Vector3 startAxis, Vector3 endAxis, float speedModifier)
    {
        if (!Repository.Contains(element)) return;
        var turn = World.Change<RotationComponent>(element);
        (turn.CurrentAxis, turn.EndAxis) = (Facing.Turn(startAxis), Facing.Turn(endAxis));
        turn.Omega = Repository.GetConfigFromFeatureRepository(element).rotateSpeed * speedModifier;
    }

    public void StopRotation(string element)
    {
        if (!Repository.Contains(element)) return;
        var turn = World.Change<RotationComponent>(element);
        (turn.EndAxis, turn.Omega) = (turn.CurrentAxis, 0);
    }

    public Vector3 GetCurrentRotation(string element) =>
        !Repository.Contains(element) ? Facing.Right
        : Facing.Angles(World.Get<RotationComponent>(element).CurrentAxis ?? Facing.Turn(Repository.GetConfigFromFeatureRepository(element).home));

    public bool DoesEntityInert(string element) => !Repository.Contains(element) || World.Get<RotationComponent>(element).Omega == 0;

    sealed class RotationLogicSystem(MapWorld world) : MapSystem(world, typeof(RotationComponent))
    {
        public override void Update(Entity entity)
        {
            var turn = World.Get<RotationComponent>(entity);
            var (now, end) = (turn.CurrentAxis.GetValueOrDefault(), turn.EndAxis.GetValueOrDefault());
            float angle = DegreesBetween(now, end);
            if (angle == 0 || angle < turn.Omega)
            {
                (turn.CurrentAxis, turn.Omega) = (turn.EndAxis, 0);
                return;
            }
            turn.CurrentAxis = Quaternion.Normalize(Quaternion.Slerp(now, end, turn.Omega / angle));
            World.Mark<RotationComponent>(entity);
        }

        static float DegreesBetween(Quaternion a, Quaternion b)
        {
            float alike = Math.Abs(Quaternion.Dot(a, b));
            return a == b || alike > .999999f ? 0 : float.RadiansToDegrees(2 * MathF.Acos(alike));
        }
    }
}
