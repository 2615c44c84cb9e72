namespace QinglanValley;

/// <summary>What older templates call a button.</summary>
public class HButton : Button;
