namespace HotFix.Kestrav;

/// <summary>Marks a view that offers something for watching a video. It closes when there is no video.</summary>
public interface IVideoOffer;
