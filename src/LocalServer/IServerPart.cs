namespace LocalServer;

/// <summary>
/// Marks a class of which the server has one. It is found by itself, made when somebody's constructor asks for it, and its own
/// constructor may ask for any other part, the settings, the clock (<see cref="TimeProvider"/>) and random numbers
/// (<see cref="Random"/>).
/// </summary>
public interface IServerPart;
