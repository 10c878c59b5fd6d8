using System.Globalization;
using System.Reflection;
using System.Text.Json;
using Microsoft.AspNetCore.Routing;
using Microsoft.AspNetCore.Routing.Template;

namespace Wemble.LocalServices;

/// <summary>
/// A path and its handler. The handler's parameters are filled by their type: the <see cref="World"/>, the <see cref="Request"/>, the
/// caller; numbers, bools and texts by their name from the path's <c>{holes}</c> or the query (optional where they are nullable or have
/// a default); any other type from the body. It returns a <see cref="Reply"/>, or anything else as JSON.
/// PERF: the framework's own binding compiles code for each route, half a second at every start of the game.
/// </summary>
sealed class Route(string method, string path, Callers callers, Delegate handler)
{
    readonly TemplateMatcher matcher = new(TemplateParser.Parse(path), []);
    readonly Lazy<Func<object?[], object?>> call = new(() => TypedCall.Of(handler));

    public string Method => method;
    public string Path => path;
    public Callers Callers => callers;
    public int LargestBody { get; set; } = 64 << 10;

    /// <summary>Its handler asks <see cref="Forms"/> itself whether a page's form is new.</summary>
    public bool TakesFormsAgain { get; set; }

    /// <summary>What stands in the holes; null where the request is not for this route.</summary>
    public RouteValueDictionary? Match(Request request)
    {
        var holes = new RouteValueDictionary();
        return request.Method == method && matcher.TryMatch(new(request.Path), holes) ? holes : null;
    }

    public Reply Answer(World world, Request request, object? caller, RouteValueDictionary holes)
    {
        object? Argument(ParameterInfo parameter)
        {
            var type = Nullable.GetUnderlyingType(parameter.ParameterType) ?? parameter.ParameterType;
            if (type == typeof(World)) return world;
            if (type == typeof(Request)) return request;
            if (type == typeof(Player) || type == typeof(GameUser))
                return type.IsInstanceOfType(caller) ? caller : throw new InvalidOperationException($"{path} asks for a {type.Name}, but stands in another group.");
            if (type.IsPrimitive || type == typeof(string)) return Word(holes[parameter.Name!] as string ?? request.Query(parameter.Name!), type, parameter);
            return request.Body.Length == 0 ? Missing(parameter) : Read(request.Body, type) ?? Missing(parameter);
        }

        object?[] arguments = [.. handler.Method.GetParameters().Select(Argument)];
        object? result = call.Value(arguments);
        return result as Reply ?? Reply.Of(handler.Method.ReturnType == typeof(void) ? new { } : result);
    }

    static object? Word(string? text, Type type, ParameterInfo parameter)
    {
        if (text == null || (text == "" && type != typeof(string))) return Missing(parameter);
        try { return Convert.ChangeType(text, type, CultureInfo.InvariantCulture); }
        catch (Exception e) when (e is FormatException or OverflowException) { throw Refusal.BadRequest; }
    }

    public static object? Read(byte[] json, Type type)
    {
        try { return JsonSerializer.Deserialize(json, type, Json.Options); }
        catch (JsonException) { throw Refusal.BadRequest; }
    }

    static object? Missing(ParameterInfo parameter) =>
        parameter.HasDefaultValue ? parameter.DefaultValue
        : new NullabilityInfoContext().Create(parameter).WriteState == NullabilityState.Nullable ? null : throw Refusal.BadRequest;
}
