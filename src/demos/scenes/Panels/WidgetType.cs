namespace KXUI.Demo;

public enum WidgetType
{
    Button = 0,
    Toggle = 1,
}
