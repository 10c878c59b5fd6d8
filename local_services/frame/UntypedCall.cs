using System.Reflection;

namespace Wemble.LocalServices;

/// <summary>Wraps the handlers of routes, which have different parameters, in functions that take an array of arguments.</summary>
static class UntypedCall
{
    static readonly MethodInfo[] converters = typeof(UntypedCall).GetMethods(BindingFlags.Static | BindingFlags.NonPublic);

    /// <returns>A function that calls the handler. It returns null if the handler returns nothing.</returns>
    /// <remarks>
    /// Reflection is used here to make the function, but not when the function is called: under Wine, an exception that passes through
    /// reflection makes the thread die later.
    /// </remarks>
    public static Func<object?[], object?> Of(Delegate handler)
    {
        // For example, for the handler "object Handle(World world, string id)" this calls ConvertFunction<World, string, object>(Handle).
        var method = handler.Method;
        bool hasResult = method.ReturnType != typeof(void);
        var parameters = method.GetParameters().Select(parameter => parameter.ParameterType);
        Type[] types = hasResult ? [.. parameters, method.ReturnType] : [.. parameters];  // World, string, object

        string name = hasResult ? nameof(ConvertFunction) : nameof(ConvertAction);
        var overload = converters.First(candidate => candidate.Name == name && candidate.GetGenericArguments().Length == types.Length);
        var converter = overload.MakeGenericMethod(types);  // ConvertFunction<World, string, object>

        // The converter needs a Func<World, string, object>, but the handler can have another delegate type.
        var neededType = converter.GetParameters()[0].ParameterType;
        var typedHandler = method.CreateDelegate(neededType, handler.Target);
        return (Func<object?[], object?>)converter.Invoke(null, [typedHandler])!;  // calls ConvertFunction(typedHandler)
    }

    // "a" is the array of arguments.
    static Func<object?[], object?> ConvertFunction<A, R>(Func<A, R> handler) => a => handler((A)a[0]!);
    static Func<object?[], object?> ConvertFunction<A, B, R>(Func<A, B, R> handler) => a => handler((A)a[0]!, (B)a[1]!);
    static Func<object?[], object?> ConvertFunction<A, B, C, R>(Func<A, B, C, R> handler) => a => handler((A)a[0]!, (B)a[1]!, (C)a[2]!);
    static Func<object?[], object?> ConvertFunction<A, B, C, D, R>(Func<A, B, C, D, R> handler) =>
        a => handler((A)a[0]!, (B)a[1]!, (C)a[2]!, (D)a[3]!);
    static Func<object?[], object?> ConvertFunction<A, B, C, D, E, R>(Func<A, B, C, D, E, R> handler) =>
        a => handler((A)a[0]!, (B)a[1]!, (C)a[2]!, (D)a[3]!, (E)a[4]!);
    static Func<object?[], object?> ConvertFunction<A, B, C, D, E, F, R>(Func<A, B, C, D, E, F, R> handler) =>
        a => handler((A)a[0]!, (B)a[1]!, (C)a[2]!, (D)a[3]!, (E)a[4]!, (F)a[5]!);
    static Func<object?[], object?> ConvertFunction<A, B, C, D, E, F, G, R>(Func<A, B, C, D, E, F, G, R> handler) =>
        a => handler((A)a[0]!, (B)a[1]!, (C)a[2]!, (D)a[3]!, (E)a[4]!, (F)a[5]!, (G)a[6]!);

    static Func<object?[], object?> ConvertAction<A, B>(Action<A, B> handler) => a => { handler((A)a[0]!, (B)a[1]!); return null; };
    static Func<object?[], object?> ConvertAction<A, B, C>(Action<A, B, C> handler) =>
        a => { handler((A)a[0]!, (B)a[1]!, (C)a[2]!); return null; };
    static Func<object?[], object?> ConvertAction<A, B, C, D>(Action<A, B, C, D> handler) =>
        a => { handler((A)a[0]!, (B)a[1]!, (C)a[2]!, (D)a[3]!); return null; };
    static Func<object?[], object?> ConvertAction<A, B, C, D, E>(Action<A, B, C, D, E> handler) =>
        a => { handler((A)a[0]!, (B)a[1]!, (C)a[2]!, (D)a[3]!, (E)a[4]!); return null; };
}
