using System.Globalization;
using System.Reflection;
using Engine;

namespace LocalServer.Requests;

/// <summary>One marked method of a feature, ready to be called with the bytes of a request.</summary>
internal sealed class RequestHandler
{
    private readonly IFeature feature;
    private readonly MethodInfo method;
    private readonly Type request;

    public RequestHandler(IFeature feature, MethodInfo method, RequestAttribute mark)
    {
        var parameters = method.GetParameters();
        if (parameters.Length != 2 || (parameters[0].ParameterType != typeof(Role) && parameters[0].ParameterType != typeof(Connection)))
            throw new InvalidOperationException($"{method.DeclaringType}.{method.Name} must take a role or a connection, and the request.");
        this.feature = feature;
        this.method = method;
        request = parameters[1].ParameterType;
        NeedsRole = parameters[0].ParameterType == typeof(Role);
        IsSlow = mark.IsSlow;
    }

    public bool NeedsRole { get; }

    public bool IsSlow { get; }

    public object Decode(byte[] body) => MessageCodec.Merge(Activator.CreateInstance(request)!, body);

    public object? Handle(object asker, object request) =>
        method.Invoke(feature, BindingFlags.DoNotWrapExceptions, null, [asker, request], CultureInfo.InvariantCulture);

    /// <summary>
    /// The handler's own kind of answer with nothing but the reason, or nothing if it never answers. An answer that can't carry the
    /// reason would look like success: it stays away, and the log tells of the fault.
    /// </summary>
    public object? Refuse(MessageRetCode code)
    {
        if (method.ReturnType == typeof(void))
            return null;
        object answer = Activator.CreateInstance(method.ReturnType)!;
        if (ResultCode.TrySet(answer, (long)code))
            return answer;
        Log.Error($"{method.DeclaringType?.Name}.{method.Name} refuses with {code}, but {answer.GetType().Name} has no field \"result\" that could say so.");
        return null;
    }
}
