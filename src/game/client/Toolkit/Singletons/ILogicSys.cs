namespace K7Engine;

/// <summary>Something that <see cref="EngineCore"/> drives.</summary>
public interface ILogicSys
{
    /// <summary>False keeps it out.</summary>
    bool OnInit();

    void OnDestroy();

    /// <summary>Before the core's first frame, for those that it has by then.</summary>
    void OnStart();

    void OnUpdate();
    void OnLateTick();
    void OnPause();
    void OnResume();
    void OnDrawDebug();
}
