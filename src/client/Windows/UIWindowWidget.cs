namespace QinglanValley;

/// <summary>A part of a window with a life of its own, such as the bars at its top.</summary>
public abstract class UIWindowWidget : UIWindowBase;
