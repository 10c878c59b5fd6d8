using System.Globalization;
using System.Reflection;
using System.Text.Json;
using Microsoft.AspNetCore.Routing;
using Microsoft.AspNetCore.Routing.Template;

namespace Wemble.LocalServices;

/// <summary>
/// A path and the handler for its requests. The handler's parameters can have any order. The <see cref="World"/>, the <see cref="Request"/>
/// and the caller are found by their type. Numbers, bools and texts are found by their name in the path's <c>{braces}</c> or in the query.
/// They are optional if they are nullable or have a default value. A parameter of any other type is read from the body. The handler returns
/// a <see cref="Reply"/>, or any other object, which is sent as JSON.
/// </summary>
/// <remarks>
/// PERF: ASP.NET can do the same, but it compiles code for each route, which takes half a second at every start of the game.
/// </remarks>
sealed class Route(string method, string path, Callers callers, Delegate handler)
{
    readonly TemplateMatcher matcher = new(TemplateParser.Parse(path), []);
    readonly Lazy<Func<object?[], object?>> callHandler = new(() => UntypedCall.Of(handler));

    public string Method => method;
    public string Path => path;
    public Callers Callers => callers;
    public int MaxBodySize { get; set; } = 64 << 10;

    /// <summary>
    /// Whether the handler itself checks with <see cref="Forms"/> that a form is new. It may then also answer a form that was sent before.
    /// </summary>
    public bool DoesHandlerCheckForm { get; set; }

    /// <returns>The values in the path's braces. Null if the request isn't for this route.</returns>
    public RouteValueDictionary? Match(Request request)
    {
        var pathValues = new RouteValueDictionary();
        return request.Method == method && matcher.TryMatch(new(request.Path), pathValues) ? pathValues : null;
    }

    public Reply Answer(World world, Request request, object? caller, RouteValueDictionary pathValues)
    {
        object? ArgumentFor(ParameterInfo parameter)
        {
            var type = Nullable.GetUnderlyingType(parameter.ParameterType) ?? parameter.ParameterType;
            if (type == typeof(World)) return world;
            if (type == typeof(Request)) return request;
            if (type == typeof(Player) || type == typeof(GameUser))
            {
                // The group of a route says who may call it: players, users of the game server, or everybody.
                if (type.IsInstanceOfType(caller)) return caller;
                throw new InvalidOperationException($"{path} asks for a {type.Name}, but stands in another group.");
            }
            if (type.IsPrimitive || type == typeof(string))
            {
                string? text = pathValues[parameter.Name!] as string ?? request.Query(parameter.Name!);
                return Convert(text, type, parameter);
            }
            if (request.Body.Length == 0) return DefaultOf(parameter);
            return ReadJson(request.Body, type) ?? DefaultOf(parameter);
        }

        object?[] arguments = [.. handler.Method.GetParameters().Select(ArgumentFor)];
        object? result = callHandler.Value.Invoke(arguments);
        if (result is Reply reply) return reply;
        bool hasResult = handler.Method.ReturnType != typeof(void);
        return Reply.Of(hasResult ? result : new { });
    }

    static object? Convert(string? text, Type type, ParameterInfo parameter)
    {
        bool isMissing = text == null || (text == "" && type != typeof(string));
        if (isMissing) return DefaultOf(parameter);
        try { return System.Convert.ChangeType(text, type, CultureInfo.InvariantCulture); }
        catch (Exception e) when (e is FormatException or OverflowException) { throw Refusal.BadRequest; }
    }

    public static object? ReadJson(byte[] json, Type type)
    {
        try { return JsonSerializer.Deserialize(json, type, Json.Options); }
        catch (JsonException) { throw Refusal.BadRequest; }
    }

    /// <summary>Called when the request has no value for a parameter.</summary>
    /// <exception cref="Refusal">The parameter isn't optional.</exception>
    static object? DefaultOf(ParameterInfo parameter)
    {
        if (parameter.HasDefaultValue) return parameter.DefaultValue;
        bool isNullable = new NullabilityInfoContext().Create(parameter).WriteState == NullabilityState.Nullable;
        return isNullable ? null : throw Refusal.BadRequest;
    }
}
