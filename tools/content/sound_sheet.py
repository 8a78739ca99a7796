"""Draws sounds: the wave, and below it what sounds at which height."""

import cairo
import numpy as np

COLUMNS, WIDTH, WAVE, TONES, TITLE, GAP = 4, 380, 54, 74, 18, 12
INK, PAPER, SEA, RED = (0.10, 0.14, 0.16), (1, 0.98, 0.92), (0.12, 0.61, 0.77), (0.85, 0.20, 0.17)


def sheet(path, sounds):
    """sounds: (title, stereo samples, rate, alarmed). One picture with a cell each."""
    rows = -(-len(sounds) // COLUMNS)
    height = TITLE + WAVE + TONES + GAP
    surface = cairo.ImageSurface(cairo.FORMAT_RGB24, COLUMNS * (WIDTH + GAP) + GAP, rows * height + GAP)
    pen = cairo.Context(surface)
    pen.set_source_rgb(*PAPER)
    pen.paint()
    pen.select_font_face("DejaVu Sans")
    pen.set_font_size(11)
    for index, (title, samples, rate, alarmed) in enumerate(sounds):
        pen.save()
        pen.translate(GAP + index % COLUMNS * (WIDTH + GAP), GAP + index // COLUMNS * height)
        pen.set_source_rgb(*(RED if alarmed else INK))
        pen.move_to(0, TITLE - 5)
        pen.show_text(title)
        pen.translate(0, TITLE)
        draw_wave(pen, samples)
        pen.translate(0, WAVE)
        draw_tones(pen, samples.mean(axis=1), rate)
        pen.restore()
    surface.write_to_png(path)


def draw_wave(pen, samples):
    edges = np.linspace(0, len(samples), WIDTH + 1).astype(int)
    for x, (start, end) in enumerate(zip(edges, edges[1:])):
        piece = samples[start:max(end, start + 1)]
        low, high = piece.min(), piece.max()
        pen.set_source_rgb(*(RED if max(-low, high) >= 0.9 else SEA))
        pen.rectangle(x, WAVE / 2 * (1 - high), 1, max(WAVE / 2 * (high - low), 1))
        pen.fill()


def draw_tones(pen, mono, rate):
    """A spectrogram from 60 Hz to 16 kHz in even octaves, 70 dB deep."""
    size = 2048
    padded = np.pad(mono, size // 2)
    starts = np.linspace(0, len(mono) - 1, WIDTH).astype(int)
    power = np.abs(np.fft.rfft(padded[starts[:, None] + np.arange(size)] * np.hanning(size))) ** 2
    edges = 60 * (16000 / 60) ** (np.arange(TONES + 1) / TONES)
    bins = edges * size / rate
    total = np.concatenate([np.zeros((WIDTH, 1)), np.cumsum(power, axis=1)], axis=1)
    at = np.arange(total.shape[1])
    bands = np.stack([np.interp(bins, at, row) for row in total])
    level = 10 * np.log10(np.diff(bands, axis=1) / np.diff(bins) + 1e-9)
    shade = np.clip((level - level.max() + 70) / 70, 0, 1).T[::-1]
    pixels = np.zeros((TONES, WIDTH), np.uint32)
    for shift, dark, light in ((16, 25, 255), (8, 35, 220), (0, 60, 90)):
        pixels |= (dark + (light - dark) * shade ** 1.3).astype(np.uint32) << shift
    picture = cairo.ImageSurface.create_for_data(bytearray(pixels.tobytes()), cairo.FORMAT_RGB24, WIDTH, TONES)
    pen.set_source_surface(picture, 0, 0)
    pen.paint()
