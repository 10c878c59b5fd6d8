using System.Reflection;
using System.Text.Json.Serialization;
using Wemble.Foundation.Serialization;

namespace Wemble.Map;

/// <summary>What is stored of an element. SAVE: the tags and each one's fields. A stored text can become nothing but these six.</summary>
[JsonDerivedType(typeof(AnimationComponent), nameof(SerializationKey.A))]
[JsonDerivedType(typeof(ClaimComponent), nameof(SerializationKey.Cl))]
[JsonDerivedType(typeof(MovementComponent), nameof(SerializationKey.M))]
[JsonDerivedType(typeof(RotationComponent), nameof(SerializationKey.R))]
[JsonDerivedType(typeof(VariationComponent), nameof(SerializationKey.V))]
[JsonDerivedType(typeof(VisibilityComponent), nameof(SerializationKey.Vi))]
public interface IDatabaseComponent : IComponent;

public sealed record DatabaseConfig(string mapElementConfig, string prefKey, string typeOfSerialization = nameof(IBinarySerialization))
{
    internal Type Family => typeOfSerialization.EndsWith(nameof(IJsonSerialization), StringComparison.Ordinal)
        ? typeof(IJsonSerialization) : typeof(IBinarySerialization);
}

public sealed class DatabaseRepository : MapFeatureRepository<DatabaseConfig>
{
    public List<DatabaseConfig> databaseConfig = [];

    protected override IEnumerable<(string, DatabaseConfig)> Rows() => databaseConfig.Select(row => (row.mapElementConfig, row));
}

public sealed class SaveComponent : MapComponent
{
    public Type[] ComponentsToSave = [];
}

public sealed class LoadComponent : MapComponent
{
    public Type[] ComponentsToLoad = [];
    public bool IsLoadDone;
}

public sealed class DeleteComponent : MapComponent;

/// <summary>
/// One stored text for each element. Requests are carried out in the next physics step, after the moves asked for before them, and
/// reach the disk with the next flush. An element without a row is passed over.
/// </summary>
public interface IMapDatabaseService : IFundamentalService
{
    void SaveToDatabase(string element, Type[] databaseComponents);
    void LoadFromDatabase(string element, Type[] databaseComponents);
    void SaveAllDbComponentsToDatabase(string element);
    void LoadAllDbComponentsFromDatabase(string element);
    void DeleteAllDataFromDatabase(string element);
    bool AreAllEntitiesLoaded();

    /// <summary>
    /// Writes inside the call: for what has to be in one flush with other values. A move that is under way is stored as such, and goes
    /// on after the next load.
    /// </summary>
    void SaveNow(string element);
}

public sealed class MapDatabaseService(MapWorld world) : MapFeatureService<DatabaseRepository>(world), IMapDatabaseService
{
    readonly SerializationService serializer = new();

    static Prefs Prefs => Run.Current.Get<Prefs>();

    static Type[] Everything =>
    [
        typeof(AnimationComponent), typeof(ClaimComponent), typeof(MovementComponent), typeof(RotationComponent),
        typeof(VariationComponent), typeof(VisibilityComponent),
    ];

    public override IReadOnlyList<SystemKind> Systems =>
        [Kind(() => new DatabaseSaveSystem(this)), Kind(() => new DatabaseLoadSystem(this)), Kind(() => new DatabaseDeleteSystem(this))];

    protected override void Attach()
    {
        World.Attach<SaveComponent>(Repository);
        World.Attach<LoadComponent>(Repository);
        World.Attach<DeleteComponent>(Repository);
    }

    public void SaveAllDbComponentsToDatabase(string element) => SaveToDatabase(element, Everything);
    public void LoadAllDbComponentsFromDatabase(string element) => LoadFromDatabase(element, Everything);

    public void SaveToDatabase(string element, Type[] databaseComponents)
    {
        if (Repository.Contains(element)) World.Change<SaveComponent>(element).ComponentsToSave = databaseComponents;
    }

    public void SaveNow(string element)
    {
        if (Repository.Contains(element)) Save(World[element], Everything);
    }

    public void LoadFromDatabase(string element, Type[] databaseComponents)
    {
        if (!Repository.Contains(element)) return;
        var request = World.Change<LoadComponent>(element);
        (request.ComponentsToLoad, request.IsLoadDone) = (databaseComponents, false);
    }

    public void DeleteAllDataFromDatabase(string element)
    {
        if (Repository.Contains(element)) World.Mark<DeleteComponent>(World[element]);
    }

    public bool AreAllEntitiesLoaded() => World.All.All(entity => World.Find<LoadComponent>(entity)?.IsLoadDone ?? true);

    DatabaseConfig RowOf(Entity entity) => Repository.GetConfigFromFeatureRepository(entity.Name);

    Dictionary<Type, IDatabaseComponent> Chosen(Entity entity, Type[] types) =>
        World.AllOf<IDatabaseComponent>(entity).Where(c => types.Contains(c.GetType())).ToDictionary(c => c.GetType());

    void Save(Entity entity, Type[] types)
    {
        var row = RowOf(entity);
        if (serializer.Serialize(row.Family, Chosen(entity, types)) is { } text) Prefs.Set(row.prefKey, text);
        else Run.Current.Note($"The state of '{entity.Name}' can't be written: what was stored before stays.");
    }

    void Load(Entity entity, Type[] types)
    {
        var row = RowOf(entity);
        var stored = Prefs.Text(row.prefKey) is { Length: > 0 } text
            ? serializer.Deserialize<Dictionary<Type, IDatabaseComponent>>(row.Family, text) : null;
        foreach (var (type, live) in Chosen(entity, types))
        {
            World.Mark(type, entity);
            if (stored?.GetValueOrDefault(type) is not { } component) continue;
            foreach (var field in type.GetFields(BindingFlags.Instance | BindingFlags.Public)) field.SetValue(live, field.GetValue(component));
        }
    }

    sealed class DatabaseSaveSystem(MapDatabaseService service) : MapSystem(service.World, typeof(SaveComponent))
    {
        public override void Update(Entity entity) => service.Save(entity, World.Get<SaveComponent>(entity).ComponentsToSave);
    }

    sealed class DatabaseLoadSystem(MapDatabaseService service) : MapSystem(service.World, typeof(LoadComponent))
    {
        public override void Update(Entity entity)
        {
            var request = World.Get<LoadComponent>(entity);
            request.IsLoadDone = true;
            service.Load(entity, request.ComponentsToLoad);
        }
    }

    sealed class DatabaseDeleteSystem(MapDatabaseService service) : MapSystem(service.World, typeof(DeleteComponent))
    {
        public override void Update(Entity entity) => Prefs.Delete(service.RowOf(entity).prefKey);
    }
}
