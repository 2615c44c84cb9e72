namespace KXUI.Demo;

public sealed record SideBarWidgetSelectItem(string DisplayName, Action? OnSelectCallback);
