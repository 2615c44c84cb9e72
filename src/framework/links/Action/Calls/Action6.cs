namespace KXFrameWork.Scut;

/// <summary>Says a text and gets one back, for those who have logged in.</summary>
public sealed class Action6() : EchoAction(6);
