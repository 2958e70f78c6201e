/*
 * Finds the marked methods of all features once, at construction, and then takes each request
 * through the same steps: decode, pass the gate if there is one, settle a long absence, run the
 * method, send the answer. Ordinary methods run through Turns, slow ones beside it under a limit
 * of their own. A refusal or failure in the method becomes an answer with a code, while a body
 * that can't be decoded throws to the caller.
 */
using System.Reflection;
using Engine;
using Microsoft.Data.Sqlite;

namespace LocalServer.Requests;

/// <summary>Takes each request to the feature that answers it. Nothing that a client sends makes it fail.</summary>
public sealed class RequestRouter : IServerPart
{
    /// <summary>
    /// Add and ToDictionary throw on a second entry, so two methods, or two gates, for one id stop
    /// the construction.
    /// </summary>
    private readonly Dictionary<MessageID, RequestHandler> handlers = [];
    private readonly Dictionary<MessageID, IRequestGate> gates;
    /// <summary>
    /// Ids already warned about, so that each is logged once. It is used only inside a turn.
    /// </summary>
    private readonly HashSet<MessageID> missing = [];
    /// <summary>
    /// Half the processors, but at least one: 8 give 4, and 1 gives 1.
    /// </summary>
    private readonly SemaphoreSlim slowWork = new(Math.Max(1, Environment.ProcessorCount / 2));
    private readonly Turns turns;
    private readonly EmptyAnswers emptyAnswers;
    private readonly TimeAway away;
    private readonly TimeProvider clock;

    public RequestRouter(IEnumerable<IFeature> features, IEnumerable<IRequestGate> gates, Turns turns, EmptyAnswers emptyAnswers, TimeAway away, TimeProvider clock)
    {
        this.gates = gates.ToDictionary(static gate => gate.Id);
        this.turns = turns;
        this.emptyAnswers = emptyAnswers;
        this.away = away;
        this.clock = clock;
        foreach (var feature in features)
            foreach (var method in feature.GetType().GetMethods())
                foreach (var mark in method.GetCustomAttributes<RequestAttribute>())
                    handlers.Add(mark.Id, new RequestHandler(feature, method, mark));
    }

    /// <exception cref="InvalidDataException">The body is no message.</exception>
    public async Task HandleAsync(Connection connection, Frame frame)
    {
        var id = frame.Header.Id;
        if (!handlers.TryGetValue(id, out var handler))
        {
            await turns.RunAsync(() => AnswerEmpty(connection, id));
            return;
        }

        // This stays outside the try: the exception must reach the caller, which closes the
        // connection, and not become an answer.
        object request = handler.Decode(frame.Body);
        try
        {
            if (gates.TryGetValue(id, out var gate))
                await gate.PassAsync(request);
            // It comes before the method runs, so that the absence is settled before the request
            // changes the role.
            await PayForSleepAsync(connection);
            // A slow method is given the connection, never a role, so it must be declared with a
            // Connection.
            if (handler.IsSlow)
                await RunSlowAsync(() => Answer(handler.Handle(connection, request)));
            else
                await turns.RunAsync(() => Handle(handler, connection, request), Answer);
        }
        catch (Refusal refusal)
        {
            Answer(handler.Refuse(refusal.Code));
        }
        catch (Exception error)
        {
            Log.Write(LogKind.Exception, $"{id} failed: {error.Message}", error.ToString());
            Answer(handler.Refuse(error switch
            {
                DamagedStateException => MessageRetCode.MRC_DAMAGED,
                SqliteException fault when Database.IsUnwritable(fault) => MessageRetCode.MRC_NOT_STORED,
                _ => MessageRetCode.MRC_UNKNOW_ERROR,
            }));
        }

        void Answer(object? answer)
        {
            // An answer's id is its request's plus one. Null sends nothing, as with a method that
            // returns void.
            if (answer is not null)
                connection.Send(id + 1, answer);
        }
    }

    private object? Handle(RequestHandler handler, Connection connection, object request)
    {
        if (!handler.NeedsRole)
            return handler.Handle(connection, request);
        // A request may still be under way when its role is logged out or taken over by another window.
        if (connection.Role is not { } role)
            return null;
        role.LastActive = clock.GetUtcNow();
        return handler.Handle(role, request);
    }

    /// <summary>Where not even heartbeats came, the whole computer has slept: the player was away without leaving.</summary>
    private async Task PayForSleepAsync(Connection connection)
    {
        var (now, before) = (clock.GetUtcNow(), connection.LastHeard);
        // Set before the test, so that one gap is counted once. Only requests with a handler come
        // this far, so only they renew it.
        connection.LastHeard = now;
        if (connection.Role is not null && (now - before).TotalSeconds >= AwayRules.Shortest)
            await turns.RunAsync(() =>
            {
                // The role is looked up again, since it may have left while this waited for its
                // turn.
                if (connection.Role is { } role)
                    away.Settle(role, showNow: true);
            });
    }

    private async Task RunSlowAsync(Action work)
    {
        // The wait stands before the try, so that only a place that was really taken is given
        // back.
        await slowWork.WaitAsync();
        try
        {
            work();
        }
        finally
        {
            slowWork.Release();
        }
    }

    private void AnswerEmpty(Connection connection, MessageID id)
    {
        if (Enum.IsDefined(id) && missing.Add(id))
            Log.Warning($"Nothing handles {id} yet; it gets an empty answer.");
        if (emptyAnswers.For(id) is { } answer)
            connection.Send(id + 1, answer);
    }
}
