namespace KXFrameWork.Demo.Scripts;

/// <summary>Marks a place in test scenes.</summary>
public sealed class WebSocketTestBehaviour : Engine.Component;
