using System.Reflection;
using System.Runtime.CompilerServices;

namespace Wemble.Tests;

/// <summary>
/// All state belongs to a run, and none to static fields. So simulated games can run side by side, and no test changes the next one.
/// </summary>
public class HouseRulesTests
{
    // The run that this thread is in, and the counter that numbers types for all runs.
    static readonly string[] allowed = ["Run.current", "Run.typeCount"];

    static readonly Type[] changeable = [typeof(List<>), typeof(Dictionary<,>), typeof(HashSet<>), typeof(SortedDictionary<,>)];

    [Fact]
    public void NoStaticFieldCanChange()
    {
        var types = new[] { typeof(Run).Assembly, typeof(Game).Assembly }.SelectMany(a => a.GetTypes())
            .Where(t => !t.Name.Contains('<') && !t.IsDefined(typeof(CompilerGeneratedAttribute)));
        const BindingFlags ownStaticFields = BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;
        var found = from type in types
                    from field in type.GetFields(ownStaticFields)
                    where !field.IsLiteral && (!field.IsInitOnly || IsChangeable(field.FieldType))
                    select $"{type.Name}.{field.Name}";
        Assert.Empty(found.Except(allowed));
    }

    /// <summary>Fixed tables must be arrays or frozen collections. Concurrent collections are allowed, because they hold caches.</summary>
    static bool IsChangeable(Type type) => type.IsGenericType && changeable.Contains(type.GetGenericTypeDefinition());
}
