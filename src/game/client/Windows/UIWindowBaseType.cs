/*
 * Tells windows from widgets; None is what UIWindowBase answers unless overridden.
 */
namespace QinglanValley;

public enum UIWindowBaseType { None, Window, Widget }
