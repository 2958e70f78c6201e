/*
 * Lays every note into buffers of equal length: what is heard directly, what goes to the room and
 * what goes to the echo. The echo adds to the other two, so it must run before the room answers.
 * The result is then freed of rumble and folded into a loop or trimmed, and only after that
 * measured, scaled and limited. The recipe needs at least one note.
 */
using ContentBuilder.Sound.Instruments;

namespace ContentBuilder.Sound;

/// <summary>Plays a recipe's notes into samples: voices, echo, room, then the level that the recipe asks for.</summary>
public static class Mixer
{
    private const double Ceiling = 0.84;

    public static Stereo Render(Recipe recipe)
    {
        double last = recipe.Notes.Max(entry => entry.Note.Start + entry.Voice.Instrument.Duration(entry.Note));
        // Leaves space after the last note or bar for the room to die away and for four echoes.
        int length = (int)((Math.Max(last, recipe.Length) + recipe.Room + 4 * recipe.Echo) * Instrument.Rate);
        var heard = new Stereo(length);
        var toRoom = new Stereo(length);
        var toEcho = new Stereo(length);
        PlayNotes(recipe, heard, toRoom, toEcho);
        AddEcho(toEcho, (int)(recipe.Echo * Instrument.Rate), heard, toRoom);
        new Room(recipe.Room).Answer(toRoom, heard);
        RemoveRumble(heard.Left);
        RemoveRumble(heard.Right);

        var whole = recipe.Loop ? heard.Fold((int)Math.Round(recipe.Length * Instrument.Rate)) : TrimEnd(heard);
        // The gain is the gap in decibels: -20 asked and -26 measured gives +6. The limiter comes
        // after, since scaling can push peaks over the ceiling.
        whole.Scale(Decibel.ToFactor(recipe.Loudness - Loudness.Measure(whole, recipe.Loop)));
        Limiter.Apply(whole, Ceiling);
        return whole;
    }

    private static void PlayNotes(Recipe recipe, Stereo heard, Stereo toRoom, Stereo toEcho)
    {
        float[] left = [], right = [];
        foreach ((var voice, var note) in recipe.Notes)
        {
            int length = (int)(voice.Instrument.Duration(note) * Instrument.Rate) + 1;
            if (left.Length < length)
                (left, right) = (new float[length], new float[length]);
            Span<float> ofLeft = left.AsSpan(0, length), ofRight = right.AsSpan(0, length);
            // The buffers are reused from note to note and may still hold the one before.
            ofLeft.Clear();
            ofRight.Clear();
            voice.Instrument.Play(note, ofLeft, ofRight);

            int at = (int)(note.Start * Instrument.Rate);
            // Pan -1 to 1 becomes an angle from 0 to a quarter turn, which keeps the summed power
            // of both sides the same. In the middle both factors equal the level; at an edge one
            // is 1.41 times the level and the other 0.
            double angle = (voice.Pan + 1) * Math.PI / 4;
            double toLeft = voice.Level * Math.Cos(angle) * Math.Sqrt(2), toRight = voice.Level * Math.Sin(angle) * Math.Sqrt(2);
            heard.Add(ofLeft, ofRight, at, toLeft, toRight);
            if (voice.Room > 0)
                toRoom.Add(ofLeft, ofRight, at, toLeft * voice.Room, toRight * voice.Room);
            if (voice.Echo > 0)
                toEcho.Add(ofLeft, ofRight, at, toLeft * voice.Echo, toRight * voice.Echo);
        }
    }

    /// <summary>Echoes that change sides, each softer and duller than the one before.</summary>
    private static void AddEcho(Stereo sent, int delay, Stereo heard, Stereo toRoom)
    {
        double left = 0, right = 0;
        for (int i = delay; i < sent.Length; i++)
        {
            left += (sent.Right[i - delay] - left) * 0.4;
            right += (sent.Left[i - delay] - right) * 0.4;
            heard.Left[i] += (float)left;
            heard.Right[i] += (float)right;
            toRoom.Left[i] += (float)(left * 0.3);
            toRoom.Right[i] += (float)(right * 0.3);
            // Written back where the loop reads it one delay later, which makes the next, softer
            // echo; it changes sides again, because left is fed from right.
            sent.Left[i] += (float)(left * 0.45);
            sent.Right[i] += (float)(right * 0.45);
        }
    }

    private static void RemoveRumble(float[] samples)
    {
        var filter = new Filter();
        filter.Tune(28, 0);
        for (int i = 0; i < samples.Length; i++)
        {
            filter.Add(samples[i]);
            samples[i] = (float)filter.High;
        }
    }

    private static Stereo TrimEnd(Stereo sound)
    {
        float peak = Math.Max(sound.Left.Max(Math.Abs), sound.Right.Max(Math.Abs));
        int end = sound.Length;
        // In a silent sound the peak is 0 and no sample lies below it, so the full length stays.
        while (end > 1 && Math.Abs(sound.Left[end - 1]) < peak * 0.002f && Math.Abs(sound.Right[end - 1]) < peak * 0.002f)
            end--;
        var cut = sound.Cut(end);
        int fade = Math.Min(end, Instrument.Rate / 50);
        for (int i = 0; i < fade; i++)
        {
            cut.Left[^(i + 1)] *= i / (float)fade;
            cut.Right[^(i + 1)] *= i / (float)fade;
        }
        return cut;
    }
}
