namespace K7.ServerAPI;

/// <summary>Requests to a server, each with a name, an input and a typed reply.</summary>
public interface IServerAgent : ISolo
{
    /// <param name="errorCallback">Gets a code and a text. Without it nobody hears of a failure.</param>
    void CallEx<T, TR>(T input, Action<TR> callback, Action<int, string>? errorCallback, string method);

    /// <summary>Requests of this kind go one after the other.</summary>
    /// <inheritdoc cref="CallEx"/>
    void CallExInQueue<T, TR>(T input, Action<TR> callback, Action<int, string>? errorCallback, string method);
}
