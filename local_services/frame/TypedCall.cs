using System.Reflection;

namespace Wemble.LocalServices;

/// <summary>
/// Calls a route's handler by its own types. Called through reflection, a refusal would be thrown across native code of the runtime, and
/// under Wine a thread to which that happens dies at its next exception, whatever it works on by then: the game stopped saving.
/// </summary>
static class TypedCall
{
    static readonly MethodInfo[] shapes = typeof(TypedCall).GetMethods(BindingFlags.Static | BindingFlags.NonPublic);

    /// <returns>Takes the arguments in their order. Null from a handler that returns nothing.</returns>
    public static Func<object?[], object?> Of(Delegate handler)
    {
        var method = handler.Method;
        bool answers = method.ReturnType != typeof(void);
        Type[] types = [.. method.GetParameters().Select(parameter => parameter.ParameterType), .. answers ? [method.ReturnType] : Type.EmptyTypes];
        var shape = shapes.First(shape => shape.Name == (answers ? nameof(Ask) : nameof(Do)) && shape.GetGenericArguments().Length == types.Length).MakeGenericMethod(types);
        return (Func<object?[], object?>)shape.Invoke(null, [method.CreateDelegate(shape.GetParameters()[0].ParameterType, handler.Target)])!;
    }

    static Func<object?[], object?> Ask<A, R>(Func<A, R> to) => a => to((A)a[0]!);
    static Func<object?[], object?> Ask<A, B, R>(Func<A, B, R> to) => a => to((A)a[0]!, (B)a[1]!);
    static Func<object?[], object?> Ask<A, B, C, R>(Func<A, B, C, R> to) => a => to((A)a[0]!, (B)a[1]!, (C)a[2]!);
    static Func<object?[], object?> Ask<A, B, C, D, R>(Func<A, B, C, D, R> to) => a => to((A)a[0]!, (B)a[1]!, (C)a[2]!, (D)a[3]!);
    static Func<object?[], object?> Ask<A, B, C, D, E, R>(Func<A, B, C, D, E, R> to) => a => to((A)a[0]!, (B)a[1]!, (C)a[2]!, (D)a[3]!, (E)a[4]!);
    static Func<object?[], object?> Ask<A, B, C, D, E, F, R>(Func<A, B, C, D, E, F, R> to) => a => to((A)a[0]!, (B)a[1]!, (C)a[2]!, (D)a[3]!, (E)a[4]!, (F)a[5]!);
    static Func<object?[], object?> Ask<A, B, C, D, E, F, G, R>(Func<A, B, C, D, E, F, G, R> to) =>
        a => to((A)a[0]!, (B)a[1]!, (C)a[2]!, (D)a[3]!, (E)a[4]!, (F)a[5]!, (G)a[6]!);

    static Func<object?[], object?> Do<A, B>(Action<A, B> with) => a => { with((A)a[0]!, (B)a[1]!); return null; };
    static Func<object?[], object?> Do<A, B, C>(Action<A, B, C> with) => a => { with((A)a[0]!, (B)a[1]!, (C)a[2]!); return null; };
    static Func<object?[], object?> Do<A, B, C, D>(Action<A, B, C, D> with) => a => { with((A)a[0]!, (B)a[1]!, (C)a[2]!, (D)a[3]!); return null; };
    static Func<object?[], object?> Do<A, B, C, D, E>(Action<A, B, C, D, E> with) => a => { with((A)a[0]!, (B)a[1]!, (C)a[2]!, (D)a[3]!, (E)a[4]!); return null; };
}
