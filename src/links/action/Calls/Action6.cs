namespace KXFrameWork.Scut;

/// <summary>The same for those who have logged in.</summary>
public sealed class Action6() : EchoAction(6);
